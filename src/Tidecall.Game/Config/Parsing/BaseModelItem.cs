namespace Tidecall.Game.Config;

public interface IIdentifiable
{
    string Id { get; }
}

/// <summary>A row of a configuration table. Ids are unique over all tables.</summary>
public abstract class BaseModelItem : IIdentifiable
{
    public string Id { get; internal set; } = "";

    /// <summary>Called once, when every record of the document has its members.</summary>
    public virtual void OnParsed(ModelRoot root)
    {
    }

    public override string ToString() => $"{GetType().Name} \"{Id}\"";
}
