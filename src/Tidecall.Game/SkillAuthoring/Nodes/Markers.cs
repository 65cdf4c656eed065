namespace Tidecall.Game.SkillAuthoring;

/// <summary>The type of the ports that say "this action, then that one".</summary>
public readonly struct SkillLink;

/// <summary>A node that refers to assets in content bundles.</summary>
public interface IAssetBundleReferencer;

/// <summary>Not a port, but copied into the node's JSON.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ExposedFieldAttribute : Attribute;

/// <summary>A port that is left out of the node's JSON, or written by the node itself.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class IgnorePortAttribute : Attribute;
