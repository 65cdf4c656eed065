namespace Tidecall.Game.Config;

/// <summary>Marks what holds translation keys. The build checks that each one has a text.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class TextKeyAttribute : Attribute;
