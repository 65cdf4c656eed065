/*
 * Holds the declared names of screens, popups and overlays against the description records in the
 * resources, then injects a copy of each record's template in a running game. Check does this for
 * one kind at a time, and the test ends by asserting that the game met no problems.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.UI;

public sealed class ScreenCatalogueTests
{
    /// <summary>
    /// Lists the exceptions; a name not found here must equal the class name of its template.
    /// </summary>
    private static readonly Dictionary<string, string> ClassesOfAnotherName = new()
    {
        [SMItem.SMPopup.QuickBattleInitialization] = "QuickBattleInitializationPopup",
        [SMItem.SMOverlay.CharacterPageMenuOverlay] = nameof(SMMenuOverlay),
    };

    [Fact]
    public void EveryNameHasARecordWhoseTemplateTheRunningGameCanInject()
    {
        using var game = new TestGame().Start().ToTitle();

        // A screen has either a main page or exactly one other page, since Single throws on none
        // or several.
        Check<ScreenStateDescription>(
            game, typeof(SMItem.SMScreen), record => record.MainPageTemplate ?? record.OtherPageTemplates.Single().PageTemplate);
        Check<PopupDescription>(game, typeof(SMItem.SMPopup), record => record.PopupTemplate);
        Check<UIOverlayDescription>(game, typeof(SMItem.SMOverlay), record => record.OverlayTemplate);
        Assert.Empty(game.Problems);
    }

    private static void Check<T>(TestGame game, Type registry, Func<T, SMElement?> templateOf) where T : ItemDescription
    {
        var names = registry.GetFields().Select(field => ((SMItemName)field.GetValue(null)!).Name);
        var records = Resources.LoadAll<T>($"Screens/{typeof(T).Name}");
        // Both sides are sorted, so order does not matter, but a missing, extra or doubled name
        // fails.
        Assert.Equal(names.Order(), records.Select(record => record.Name).Order());

        // The shelf is inactive, so the copies placed on it are injected without becoming active
        // in the scene.
        var shelf = game.Add(new SceneObject("Shelf") { Active = false });
        Assert.All(records, record =>
        {
            var template = templateOf(record);
            Assert.Equal(ClassesOfAnotherName.GetValueOrDefault(record.Name, record.Name), template?.GetType().Name);
            Env.Di.InjectTree(template!.Copy(shelf).Object);
        });
    }
}
