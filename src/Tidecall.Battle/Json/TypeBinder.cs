namespace Tidecall.Battle;

/// <summary>The classes of one family. Only the engine's own are known, so a downloaded text can create nothing else.</summary>
internal sealed class TypeBinder
{
    private static readonly Dictionary<Type, TypeBinder> ByMember = BindFamilies();

    private readonly Dictionary<string, Type> knownTypes;

    private TypeBinder(IEnumerable<Type> types) => knownTypes = types.ToDictionary(type => type.Name);

    public static TypeBinder? For(Type type) => ByMember.GetValueOrDefault(type);

    /// <summary>The name may carry a prefix that ends in "::".</summary>
    public Type? BindToType(string name)
    {
        if (name.Contains("::"))
            name = name.Split(':', StringSplitOptions.RemoveEmptyEntries).ElementAtOrDefault(1) ?? "";
        return knownTypes.GetValueOrDefault(name);
    }

    private static Dictionary<Type, TypeBinder> BindFamilies()
    {
        var types = typeof(TypeBinder).Assembly.GetExportedTypes();
        return types.Where(type => type.IsDefined(typeof(RPGEngineObjectAttribute), inherit: false))
            .Select(family => new TypeBinder(types.Where(family.IsAssignableFrom)))
            .SelectMany(binder => binder.knownTypes.Values, (binder, type) => (type, binder))
            .ToDictionary();
    }
}
