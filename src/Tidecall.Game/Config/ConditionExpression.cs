using System.Globalization;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Config;

/// <summary>A comparison written in a cell: "5" (at least five), "&lt; 3", "= word".</summary>
public sealed partial class ConditionExpression
{
    /// <exception cref="FormatException">The text is no comparison.</exception>
    public ConditionExpression(string text)
    {
        var groups = Pattern.Match(text).Groups;
        if (!groups["operand"].Success && !string.IsNullOrWhiteSpace(text))
            throw new FormatException($"'{text}' is no condition");

        Operator = groups["operator"].Success ? groups["operator"].Value : ">=";
        Operand = groups["operand"].Value;
    }

    public string Operator { get; }
    public string Operand { get; }
    public bool IsEmpty => Operand.Length == 0;

    [GeneratedRegex(@"^\s*((?<operator>[^a-zA-Z0-9_\s]+)\s*)?(?<operand>[a-zA-Z0-9_]+)\s*$")]
    private static partial Regex Pattern { get; }

    /// <summary>A missing value meets every condition, and an empty condition is always met.</summary>
    public bool Evaluate(object? value) => IsEmpty || value is null or "" || Operator switch
    {
        ">=" => Number(value) >= Number(Operand),
        ">" => Number(value) > Number(Operand),
        "<=" => Number(value) <= Number(Operand),
        "<" => Number(value) < Number(Operand),
        "==" or "=" => Convert.ToString(value, CultureInfo.InvariantCulture) == Operand,
        _ => throw new KeyNotFoundException($"Unknown operator '{Operator}'"),
    };

    /// <summary>Itself, unless a comparison with a number would fail.</summary>
    internal ConditionExpression OfNumber()
    {
        Evaluate(0);
        return this;
    }

    private static decimal Number(object value) => Convert.ToDecimal(value, CultureInfo.InvariantCulture);
}
