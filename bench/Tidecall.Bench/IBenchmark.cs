namespace Tidecall.Bench;

/// <summary>One group of measurements. Speed is always given as a ratio to a bare baseline taken in the same run.</summary>
public interface IBenchmark
{
    /// <summary>The word that selects it on the command line.</summary>
    string Name { get; }

    void Run();
}
