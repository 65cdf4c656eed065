/*
 * Collects steps and an id for one ConditionalEventChain. Build works once, and after it further
 * calls throw, because the chain holds the builder's own list and a step added later would appear
 * in it.
 */
namespace Tidecall.Game.Conditions;

public sealed class ConditionalEventChainBuilder
{
    private readonly List<IConditionalEvent> steps = [];
    private string? id;
    private bool built;

    public ConditionalEventChainBuilder AddStep(IConditionalEvent step)
    {
        ThrowIfBuilt();
        steps.Add(step);
        return this;
    }

    public ConditionalEventChainBuilder SetId(string? value)
    {
        ThrowIfBuilt();
        id = value;
        return this;
    }

    public ConditionalEventChain Build()
    {
        ThrowIfBuilt();
        built = true;
        return new ConditionalEventChain(steps, id);
    }

    private void ThrowIfBuilt()
    {
        if (built)
            throw new InvalidOperationException("ConditionalEventChain was already built");
    }
}
