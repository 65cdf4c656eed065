/*
 * Writes a translation into TextComponent when enabled and again after each OnTranslationsChanged
 * until disabled. The service comes from InjectDependencies or, failing that, from
 * LocalizationService.Default, which OnCreated and again OnStarted look up. Subscribe attaches the
 * handler and also refreshes the text at once.
 */
namespace Tidecall.Game.Localization;

/// <summary>Keeps the translation of a key in a label.</summary>
public abstract class LocalizationBinding : Component
{
    private ILocalizationService? localizationService;

    public LocalizationTextDataComplex Data { get; init; } = new();

    public Label? TextComponent { get; init; }

    [Inject]
    public void InjectDependencies(ILocalizationService localizationService)
    {
        // Must come before the field changes, or the handler would stay on the old service.
        Unsubscribe();
        this.localizationService = localizationService;
        if (IsCreated && IsActiveAndEnabled)
            Subscribe();
    }

    protected override void OnCreated() => localizationService ??= LocalizationService.Default;

    protected override void OnEnabled() => Subscribe();

    protected override void OnStarted()
    {
        if (localizationService is null && LocalizationService.Default is { } service)
            InjectDependencies(service);
    }

    protected override void OnDisabled() => Unsubscribe();

    private void Subscribe()
    {
        if (localizationService is null)
            return;
        // Keeps the handler attached just once when enabling and injection both lead here.
        Unsubscribe();
        localizationService.OnTranslationsChanged += HandleTranslationsChanged;
        HandleTranslationsChanged();
    }

    private void Unsubscribe() => localizationService?.OnTranslationsChanged -= HandleTranslationsChanged;

    private void HandleTranslationsChanged() => UpdateText().Forget();

    private async Task UpdateText()
    {
        // The label may be destroyed during this wait, hence the Exists check afterwards.
        var text = await localizationService!.GetTranslationContent(Data);
        if (TextComponent is null)
            PlatformLog.Write(LogKind.Assert, "textComponent is null", this);
        else if (TextComponent.Exists())
            TextComponent.Text = text;
    }
}

/// <summary>For a label of the interface.</summary>
public sealed class LocalizationBindingTextUi : LocalizationBinding;
