using Tidecall.Game.Localization;

namespace Tidecall.Game.Attic;

/// <summary>For a label that stands in the world.</summary>
public sealed class LocalizationBindingText : LocalizationBinding;
