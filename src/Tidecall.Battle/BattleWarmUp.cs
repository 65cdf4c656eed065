using System.Runtime.CompilerServices;

namespace Tidecall.Battle;

public static class BattleWarmUp
{
    /// <summary>Works out, on any thread, how a class of this assembly is read and copied, which the first blow would wait for.</summary>
    public static void Prepare(Type type)
    {
        if (type is not { IsClass: true, IsPublic: true, IsAbstract: false, IsGenericType: false } || type.GetConstructor([]) is null)
            return;

        var description = EngineClass.Of(type);
        foreach (var field in description.Members.Concat(description.Inputs).Concat(description.Outputs))
            Precompiler.Compile(field.GetType());

        // A copier is compiled at its first call.
        var blank = RuntimeHelpers.GetUninitializedObject(type);
        FieldCopier.For(type)(blank, blank);
    }
}
