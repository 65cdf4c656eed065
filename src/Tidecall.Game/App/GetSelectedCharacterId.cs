namespace Tidecall.Game.App;

/// <summary>The id of the character that is being played; null until one is selected.</summary>
public delegate string? GetSelectedCharacterId();
