namespace Tidecall.Content;

/// <summary>A piece of the game's content. The build finds every such class and runs them side by side.</summary>
public interface IContentModule
{
    void Build(ContentWriter content);
}

/// <summary>Runs when all modules have: for content that gathers what they made, and for checks across them.</summary>
public interface IContentFinisher
{
    void Finish(ContentWriter content);
}
