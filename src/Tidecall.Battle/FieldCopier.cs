/*
 * Generates a method per type that copies its instance fields from one object to another, and
 * caches it as a delegate. For looks the type up; Generate casts both arguments into locals and
 * emits one load and store per field. References are copied as they are, so both objects then
 * share what they point to.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Emit;

namespace Tidecall.Battle;

/// <summary>A memberwise clone into an object that exists already. It is generated, so that no class can forget a field.</summary>
internal static class FieldCopier
{
    /// <summary>
    /// Reflection on a derived class leaves out the private fields of its bases, so Generate asks
    /// each level for its own.
    /// </summary>
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Action<object, object>> Copiers = [];

    /// <summary>Copies from its first argument to its second.</summary>
    public static Action<object, object> For(Type type) => Copiers.GetOrAdd(type, Generate);

    private static Action<object, object> Generate(Type type)
    {
        var method = new DynamicMethod($"Copy{type.Name}", null, [typeof(object), typeof(object)], type.Module, skipVisibility: true);
        var code = method.GetILGenerator();
        var (source, target) = (Cast(OpCodes.Ldarg_0), Cast(OpCodes.Ldarg_1));
        for (var level = type; level is not null; level = level.BaseType)
        {
            foreach (var field in level.GetFields(OwnFields))
            {
                // The target is pushed first because Stfld expects the object beneath the value.
                code.Emit(OpCodes.Ldloc, target);
                code.Emit(OpCodes.Ldloc, source);
                code.Emit(OpCodes.Ldfld, field);
                code.Emit(OpCodes.Stfld, field);
            }
        }

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object>>();

        LocalBuilder Cast(OpCode loadArgument)
        {
            var local = code.DeclareLocal(type);
            code.Emit(loadArgument);
            code.Emit(OpCodes.Castclass, type);
            code.Emit(OpCodes.Stloc, local);
            return local;
        }
    }
}
