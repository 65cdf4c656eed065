/*
 * Hands out combat text widgets and takes them back, so that they are reused from blow to blow.
 * OnStarted loads the settings and sets up the pools, Instantiate draws a widget and binds its
 * words, and Release returns it to the pool of its own style. Setup gives each new widget its
 * style and this manager.
 */
using Tidecall.Game.Shell;
using static Tidecall.Game.Battles.DamageTextPoolSettings;

namespace Tidecall.Game.Battles;

/// <summary>One pool of combat texts for each style.</summary>
public sealed class DamageTextPoolManager : Component
{
    /// <summary>
    /// Empty until OnStarted, so Instantiate returns null before then.
    /// </summary>
    private readonly Dictionary<CombatTextStyle, QueuePool<DamageTextWidget>> pools = [];

    [Inject] private readonly SettingsLoader settingsLoader = null!;
    [Inject] private readonly IResolver di = null!;
    [Inject] private readonly Logger logger = null!;

    private DamageTextPoolSettings poolSettings = null!;

    /// <summary>Null for a style or a kind of text that the settings lack.</summary>
    public DamageTextWidget? Instantiate(CombatTextStyle style, CombatTextType textType, object? value)
    {
        // The pool is looked up first: a hit proves that poolSettings has been loaded. Both checks
        // precede GetItem, so a missing text doesn't cost the pool a widget.
        if (!pools.TryGetValue(style, out var pool) || poolSettings.GetText(textType) is not { } text)
            return null;

        var widget = pool.GetItem();
        widget.Bind(text.KeyName, value);
        return widget;
    }

    /// <summary>
    /// Null is ignored, and so is a widget whose style has no pool.
    /// </summary>
    public void Release(DamageTextWidget? widget)
    {
        if (widget is not null)
            pools.GetValueOrDefault(widget.Style)?.FreeItem(widget);
    }

    protected override void OnStarted()
    {
        poolSettings = settingsLoader.GetSettings<DamageTextPoolSettings>()!;
        foreach (var style in Enum.GetValues<CombatTextStyle>())
        {
            if (poolSettings.GetTextStyle(style) is not { } pair)
            {
                logger.LogRelease(LogLevel.Assert, $"Can't find settings for {nameof(CombatTextStyle)} '{style}'");
                return;
            }

            pools[style] = new QueuePool<DamageTextWidget>(() => Create(pair.Template, style), pair.PoolSize).SetCallbacks(
                freeItem: widget => widget.Object.Active = false,
                activateItem: widget =>
                {
                    widget.Object.Active = true;
                    widget.Object.SetAsLastSibling();
                },
                disposeItem: widget => widget.Object.Destroy());
        }
    }

    private DamageTextWidget Create(DamageTextWidget template, CombatTextStyle style)
    {
        var widget = di.InstantiateTemplate(template, Object);
        // Release finds the pool through this style, so it has to match the pool that the widget
        // is created for.
        widget.Setup(style, this);
        return widget;
    }
}
