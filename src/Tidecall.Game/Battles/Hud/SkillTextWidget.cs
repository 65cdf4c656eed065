namespace Tidecall.Game.Battles;

/// <summary>The name of a skill over whoever uses it, as it stands.</summary>
public sealed class SkillTextWidget : DamageTextWidget
{
    protected override int UsualLetters => 20;

    public override void Bind(string key, object? value) => TextComponent.Text = $"{value}";
}
