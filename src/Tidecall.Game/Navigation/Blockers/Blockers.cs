namespace Tidecall.Game.Navigation;

/// <summary>Locked while taps on the screen are blocked.</summary>
public sealed class ScreenClickBlocker() : LockWrapper(new Lock());

/// <summary>Locked while in-game notifications are held back.</summary>
public sealed class NotificationsBlocker(ValueStack<bool> available) : LockWrapper(available);

/// <summary>Locked while the back key does nothing.</summary>
public sealed class BackButtonBlocker(ValueStack<bool> available) : LockWrapper(available);

/// <summary>Takes taps, notifications and the back key at once.</summary>
public sealed class CompositeBlocker : CompositeLock;

/// <summary>The <see cref="CompositeBlocker"/> and the loading indicator: for flows that wait for the server.</summary>
public sealed class CompositeBlockerWithThrobber : CompositeLock;
