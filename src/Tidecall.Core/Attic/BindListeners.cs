namespace Tidecall.Core.Attic;

/// <summary>Keeps a set of callbacks on their events until it is disposed of.</summary>
public sealed class BindListeners : IDisposable
{
    private readonly IReadOnlyDictionary<OrderedEvent, Action> listeners;

    public BindListeners(IReadOnlyDictionary<OrderedEvent, Action> listeners)
    {
        this.listeners = listeners;
        Bind();
    }

    public void Bind() => listeners.ForEach(binding => binding.Key.AddListener(binding.Value));

    public void Unbind() => listeners.ForEach(binding => binding.Key.RemoveListener(binding.Value));

    public void Dispose() => Unbind();
}
