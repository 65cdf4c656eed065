using System.Globalization;

namespace Tidecall.Game.BattleActions;

public enum StorageType
{
    /// <summary>The value lasts as long as the run.</summary>
    Graph,

    /// <summary>The value stays with the run's source.</summary>
    OwningEntity,
}

public sealed class BattleActionParameter : GraphParameter
{
    public BattleActionParameter()
    {
    }

    public BattleActionParameter(string name, Type type) : base(name, type)
    {
    }

    public StorageType Storage { get; init; }

    /// <summary>Never replaces a value that is already there. False when there is no default that can be read.</summary>
    public bool TryApplyDefaultValue(SceneActionContext context)
    {
        if (!HasDefaultValue || string.IsNullOrEmpty(DefaultValue) || Parse(DefaultValue, Type.Type!) is not { } value)
            return false;

        context.SetParameter(Name, Storage, value, allowOverwrite: false);
        return true;
    }

    private static object? Parse(string text, Type type)
    {
        if (type.IsEnum)
            return Enum.TryParse(type, text, out var member) ? member : null;

        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception failure) when (failure is FormatException or InvalidCastException or OverflowException)
        {
            return null;
        }
    }
}
