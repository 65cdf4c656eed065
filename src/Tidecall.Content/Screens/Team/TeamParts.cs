using Tidecall.Content.UI;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>What the team's page and popups share.</summary>
internal static class TeamParts
{
    public const float SwapWidth = 840, SwapHeight = 400;

    /// <summary>The flame and a number, standing in the place as the role is aligned.</summary>
    public static Label Power(this UiRect parent, Place place, TextRole role) => parent.Amount("icon-power", role, place).Label;

    /// <summary>A porthole at the top of the rectangle, with name and power below it.</summary>
    public static TeamMemberSummaryView AsMemberCard(this UiRect card, float top, float size, float textSize)
    {
        var box = card.Box();
        var line = Around(box.MiddleX, box.Y + top + size + 22 + textSize * 0.75f, box.Width - 24, textSize * 1.4f);
        var name = card.Label(TextRole.CardTitle.Sized(textSize), line);
        return card.Add(new TeamMemberSummaryView
        {
            Summary = card.HeroPorthole(Around(box.MiddleX, box.Y + top + size / 2, size), name),
            Power = card.Power(line.Moved(0, textSize * 1.36f), TextRole.SailHeading.Sized(textSize - 3)),
        });
    }

    /// <summary>Who leaves and who comes, along the top of the rectangle.</summary>
    /// <param name="hasLeft">The one on the left is gone already, and has a sunk card.</param>
    public static ReplacePlayerConfirmationContent AsSwap(this UiRect root, bool hasLeft, Label? explanation = null)
    {
        // Somebody who stands alone stands in the middle.
        var (box, card) = (root.Box(), Size(330, SwapHeight));
        var left = At(box.MiddleX - 404, box.Y, 330, SwapHeight);
        var sides = root.Row(At(left.X, left.Y, 808, SwapHeight), spacing: 0);
        var leaving = (hasLeft ? sides.Well(card) : sides.Card(card)).AsMemberCard(top: 32, size: 200, textSize: 36);
        if (hasLeft)
            leaving.Object.Add(new UiGroup { Alpha = 0.6f });
        var between = sides.Area("Between", Size(148, SwapHeight));
        between.Picture("team-change-arrow", Around(hasLeft ? 74 : 94, SwapHeight / 2 - 4, hasLeft ? 132 : 104));
        var coming = sides.Card(card, Surface.Gold).AsMemberCard(top: 32, size: 200, textSize: 36);
        return root.Add(new ReplacePlayerConfirmationContent
        {
            CharacterCurrent = leaving,
            CharacterNew = coming,
            Arrow = between,
            PrevCharacterButton = root.Button(null, Tone.Blue, Around(left.X, left.MiddleY - 4, 84, 92), "icon-arrow-left"),
            NextCharacterButton = root.Button(null, Tone.Blue, Around(left.EndX, left.MiddleY - 4, 84, 92), "icon-arrow-right"),
            Explanation = explanation,
        });
    }

    /// <summary>The line that says when the porthole's hero was last seen. The porthole's dots are shown and hidden with it.</summary>
    public static LastOnlineView LastOnline(this CharacterSummaryView porthole, Place line)
    {
        var presence = porthole.UiRect.Area("Presence");
        foreach (var dot in porthole.OnlineViews.Concat(porthole.OfflineViews))
            presence.Add(dot);
        return presence.Add(new LastOnlineView
        {
            LastOnlineText = presence.Label(TextRole.Note.Left.Sized(26) with { Fit = TextFit.Shrink }, line),
            OnlineColor = Palette.Better,
            OfflineColor = Palette.SecondText,
            OverdueColor = Palette.Worse,
        });
    }

    /// <summary>For a row; as wide as the stage's name.</summary>
    public static StageNamePanel StageTag(this UiRect row)
    {
        var tag = row.Well(Size(0, 48)).AsRow(spacing: 4, new Padding(12, 0, 16, 0));
        return tag.Add(new StageNamePanel
        {
            Up = tag.Picture("character-better", Size(32)).Object,
            Down = tag.Picture("character-worse", Size(32)).Object,
            Equal = tag.Picture("team-same-stage", Size(32)).Object,
            NameText = tag.Label(TextRole.CardTitle.Condensed.Sized(25)),
        });
    }

    /// <summary>Lets tutorials point at a rectangle that is no button.</summary>
    public static UberUiComponent Outline(this UiRect rect) => rect.Add(new UberUiComponent());
}
