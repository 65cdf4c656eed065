using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tutorial;

// Shown once and never hidden. The canvas on each one's template does all the work.

public sealed class HighlightOverlay : SMUIOverlay;

public sealed class EmphasizeElementOverlay : SMUIOverlay;

public sealed class AnimateOnElementOverlay : SMUIOverlay;
