/*
 * Reads and writes a node's port properties through typed delegates. For builds an Accessor for
 * the class that declares the property and for the property's type, and later access goes through
 * the two delegates it holds. The outer class deals in objects, Typed adds conversion, and
 * Accessor casts the node. TransferTo joins two fields into one action, which NodePort keeps for
 * an ordinary edge.
 */
using System.Reflection;

namespace Tidecall.Core;

/// <summary>A property that a node class declares as a port, with accessors that need no reflection.</summary>
public abstract class NodeFieldInformation(PropertyInfo info, PortAttribute port)
{
    /// <summary>The name for display.</summary>
    public string Name => Port.DisplayName;

    public string FieldName => info.Name;
    public PropertyInfo Info => info;
    public Type Type => info.PropertyType;
    public bool IsInput => port is InputAttribute;
    public bool IsMultiple => Port.AcceptMultipleEdges;

    /// <summary>Content can set it, whether or not an edge does.</summary>
    internal bool IsAuthored { get; } = info.IsDefined(typeof(AuthoredAttribute), inherit: true);

    /// <summary>Describes the field's port, unless a behaviour makes its ports.</summary>
    internal PortData Port { get; } = new()
    {
        DisplayName = string.IsNullOrEmpty(port.Name) ? info.Name : port.Name,
        DisplayType = info.PropertyType,
        AcceptMultipleEdges = port.AllowMultiple,
    };

    internal MethodInfo? Behavior { get; set; }
    /// <summary>
    /// NodePort binds this in its constructor, so it has to be set before the field's ports are
    /// made.
    /// </summary>
    internal MethodInfo? CustomIO { get; set; }

    public abstract object? GetValue(BaseNode node);

    /// <summary>Converts the value if need be; null writes the type's default.</summary>
    public abstract void SetValue(BaseNode node, object? value);

    internal static NodeFieldInformation For(PropertyInfo info, PortAttribute port) => (NodeFieldInformation)Activator.CreateInstance(
        typeof(Accessor<,>).MakeGenericType(info.DeclaringType!, info.PropertyType), info, port)!;

    internal abstract Action TransferTo(BaseNode source, NodeFieldInformation field, BaseNode target);

    private abstract class Typed<T>(PropertyInfo info, PortAttribute port) : NodeFieldInformation(info, port)
    {
        public override object? GetValue(BaseNode node) => Get(node);

        /// <summary>
        /// Convert goes by the value's exact runtime type: a float 2 becomes a Vector4 for a
        /// Vector4 property, but an int 2 for a float property finds no conversion and throws.
        /// </summary>
        public override void SetValue(BaseNode node, object? value) => Set(node, value switch
        {
            null => default,
            T match => match,
            _ => TypeAdapter.Convert(value, typeof(T)) is T converted
                ? converted
                : throw new InvalidCastException($"{node.Name}.{FieldName} takes a {typeof(T).Name}, not a {value.GetType().Name}."),
        });

        /// <summary>
        /// The choice falls once, when the edge is added. Fields of the same type pass the value on
        /// unboxed; others go through SetValue, which converts or throws at each transfer. The
        /// source is read when the action runs.
        /// </summary>
        internal override Action TransferTo(BaseNode source, NodeFieldInformation field, BaseNode target) => field is Typed<T> alike
            ? () => alike.Set(target, Get(source))
            : () => field.SetValue(target, Get(source));

        protected abstract T Get(BaseNode node);

        protected abstract void Set(BaseNode node, T? value);
    }

    private sealed class Accessor<TNode, T>(PropertyInfo info, PortAttribute port) : Typed<T>(info, port) where TNode : BaseNode
    {
        /// <summary>
        /// The delegates take the node as an argument, so one accessor serves all nodes of the
        /// class. An output needs a setter as well.
        /// </summary>
        private readonly Func<TNode, T> get = info.GetMethod!.CreateDelegate<Func<TNode, T>>();
        private readonly Action<TNode, T?> set = info.SetMethod!.CreateDelegate<Action<TNode, T?>>();

        protected override T Get(BaseNode node) => get((TNode)node);

        protected override void Set(BaseNode node, T? value) => set((TNode)node, value);
    }
}
