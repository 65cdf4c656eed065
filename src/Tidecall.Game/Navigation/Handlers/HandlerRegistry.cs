namespace Tidecall.Game.Navigation;

/// <summary>The registered handlers, oldest first. Within its kind each has a name of its own.</summary>
internal sealed class HandlerRegistry : List<SMHandler>
{
    public T? Main<T>() where T : SMHandler => this.OfType<T>().FirstOrDefault(handler => handler.IsMain);

    public T? Named<T>(string name) where T : SMHandler => this.OfType<T>().FirstOrDefault(handler => handler.Name == name);

    public SMHandler? NamesakeOf(SMHandler handler) => Find(other => other.Kind == handler.Kind && other.Name == handler.Name);
}
