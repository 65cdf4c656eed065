namespace Tidecall.Content.Effects;

/// <summary>The colours of effects. Each class has its own, and none is the blue of the sea.</summary>
internal static class Inks
{
    public static readonly Color
        White = Color.White,
        Pale = Color.Hex(0xFFF7C8),
        Foam = Color.Hex(0xC8F6FF),
        Gold = Color.Hex(0xFFD23A),
        Amber = Color.Hex(0xFF9F1E),
        Red = Color.Hex(0xFF4A45),
        Pink = Color.Hex(0xFF7FC4),
        Violet = Color.Hex(0xC060FF),
        Ink = Color.Hex(0x3A1E78),
        Aqua = Color.Hex(0x4FF5DC),
        Green = Color.Hex(0x6CF05A),
        Ice = Color.Hex(0xA8E8FF),
        Smoke = Color.Hex(0x6C6A9C);
}
