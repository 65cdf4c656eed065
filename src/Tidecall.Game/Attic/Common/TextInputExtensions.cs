namespace Tidecall.Game.Attic;

public static class TextInputExtensions
{
    /// <summary>Shows the property's value, and saves whatever is typed from now on.</summary>
    public static void AttachSavedProperty<T>(this TextField? field, SavedProperty<T> property)
    {
        if (!field.Exists())
            return;

        field.Text = $"{property.Value}";
        field.Changed += text => property.Value = ParseValue<T>(text);
    }

    /// <summary>A text that does not parse gives 0 or false.</summary>
    public static T ParseValue<T>(string text) => (T)(default(T) switch
    {
        int => int.TryParse(text, out var whole) ? whole : 0,
        float => float.TryParse(text, out var number) ? number : 0,
        bool => bool.TryParse(text, out var flag) && flag,
        _ => (object)text,
    });
}
