using Tidecall.Battle;

namespace Tidecall.Game.App;

/// <summary>Does on a spare thread what the first use of each class would do within a frame: compiling, linking and reflection.</summary>
public static class CodeWarmUp
{
    /// <summary>Takes a few seconds, and touches nothing of the running game.</summary>
    public static void Run(CancellationToken token)
    {
        var battle = typeof(BattleWarmUp).Assembly;
        var types = new[] { typeof(Asset).Assembly, typeof(Host).Assembly, typeof(CodeWarmUp).Assembly, battle }
            .SelectMany(assembly => assembly.GetTypes());
        foreach (var type in types.TakeWhile(_ => !token.IsCancellationRequested))
        {
            Precompiler.Compile(type);
            Templates.Prepare(type);
            if (type.Assembly == battle)
                BattleWarmUp.Prepare(type);
            else if (type.IsSubclassOf(typeof(BaseNode)) && type is { IsAbstract: false, IsGenericType: false })
                Array.ForEach(NodeDeclarations.Of(type), port => Precompiler.Compile(port.GetType()));
        }
    }
}
