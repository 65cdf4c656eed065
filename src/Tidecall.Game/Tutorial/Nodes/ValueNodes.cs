/*
 * Describes the values of a tutorial graph as nodes: constants, character numbers, arithmetic and
 * texts. GetValueEvaluator builds an evaluator and reads no value yet, so the result follows the
 * game's state at the time of use.
 */
using Tidecall.Game.Conditions;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Tutorial;

public sealed class IntValueNode : ValueNode<long>
{
    public long Value { get; init; }

    public override IValueEvaluator<long> GetValueEvaluator(TutorialGraphParser parser) => new ReturnValueEvaluator<long>(() => Value);
}

public sealed class IntOperationValueNode : ValueNode<long>
{
    public IntOperation Type { get; init; }
    [Input] public ValueNode<long>? Left { get; set; }
    [Input] public ValueNode<long>? Right { get; set; }

    /// <summary>
    /// The operands are parsed now but computed later. Their order matters: 7 on the left and 2 on
    /// the right give 5 for Subtract and 3 for Divide.
    /// </summary>
    public override IValueEvaluator<long> GetValueEvaluator(TutorialGraphParser parser) =>
        new IntOperationValueEvaluator(Type, parser.ParseValue(Left)!, parser.ParseValue(Right)!);
}

public sealed class CharacterStatsValueNode : ValueNode<long>
{
    public CharacterStatsReference Field { get; init; } = new();

    /// <summary>
    /// The name is not checked here; an unknown counter throws only when the value is evaluated.
    /// </summary>
    public override IValueEvaluator<long> GetValueEvaluator(TutorialGraphParser parser) => new CharacterStatsValueEvaluator(Field.Field);
}

public sealed class CharacterStateStatsValueNode : ValueNode<long>
{
    public CharacterStateStatsReference Property { get; init; } = new();

    public override IValueEvaluator<long> GetValueEvaluator(TutorialGraphParser parser) =>
        new CharacterStateStatsValueEvaluator(Property.Property);
}

public sealed class TextValueNode : ValueNode<LocalizationTextDataComplex>
{
    public LocalizationTextDataComplex Text { get; init; } = new();

    /// <summary>
    /// Hands out the authored text untranslated; the dialog's executor has it translated.
    /// </summary>
    public override IValueEvaluator<LocalizationTextDataComplex> GetValueEvaluator(TutorialGraphParser parser) =>
        new ReturnValueEvaluator<LocalizationTextDataComplex>(() => Text);
}
