namespace Tidecall.Game.World;

/// <summary>What a camera's width and height are divided by.</summary>
public enum Downsample { Full = 1, Half = 2, Quarter = 4, Eigth = 8, Sixteenth = 16, Thirtytwo = 32, Sixtyfourth = 64 }
