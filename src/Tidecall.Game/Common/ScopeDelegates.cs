namespace Tidecall.Game.Common;

// Functions that stand in for shared state. They are resolved like services and look their target up at each call, which
// keeps the services free of circles.

/// <summary>The main scene's resolver; null before that scene is built.</summary>
public delegate IResolver? GetMainScope();

public delegate void SetMainScope(IResolver mainScope);

/// <summary>The token of the connected session.</summary>
public delegate CancellationToken GetMainScopeCancellationToken();

/// <summary>A new source linked to the connected session's token; the caller owns it.</summary>
public delegate CancellationTokenSource GetNewMainScopeCancellationTokenSource();

/// <summary>The token of the boating scene.</summary>
public delegate CancellationToken GetBoatingScopeCancellationToken();

public delegate CancellationTokenSource GetNewBoatingScopeCancellationTokenSource();

public delegate bool IsGameReady();

/// <summary>The id of the character that is being played; null until one is selected.</summary>
public delegate string? GetSelectedCharacterId();

public delegate void SetSelectedCharacterId(string? characterId);

/// <summary>Names the resolver that injects new screens.</summary>
public delegate void SetScreenManagerScope(IResolver di);
