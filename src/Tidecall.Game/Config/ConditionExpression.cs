using System.Globalization;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Config;

/// <summary>A comparison written in a cell: "5" (at least five), "&lt; 3", "= word".</summary>
public sealed partial class ConditionExpression
{
    public ConditionExpression(string text)
    {
        var groups = Pattern.Match(text).Groups;
        Operator = groups["operator"].Success ? groups["operator"].Value : ">=";
        Operand = groups["operand"].Value;
    }

    public string Operator { get; }
    public string Operand { get; }
    public bool IsEmpty => Operand.Length == 0;

    [GeneratedRegex(@"^\s*(?<operator>[^a-zA-Z0-9_\s]+)?\s*(?<operand>[a-zA-Z0-9_]+)\s*$")]
    private static partial Regex Pattern { get; }

    /// <summary>A missing value meets every condition.</summary>
    public bool Evaluate(object? value) => value is null or "" || Operator switch
    {
        ">=" => Number(value) >= Number(Operand),
        ">" => Number(value) > Number(Operand),
        "<=" => Number(value) <= Number(Operand),
        "<" => Number(value) < Number(Operand),
        "==" or "=" => Convert.ToString(value, CultureInfo.InvariantCulture) == Operand,
        _ => throw new KeyNotFoundException($"Unknown operator '{Operator}'"),
    };

    private static decimal Number(object value) => Convert.ToDecimal(value, CultureInfo.InvariantCulture);
}
