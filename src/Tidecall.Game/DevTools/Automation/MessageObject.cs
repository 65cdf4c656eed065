/*
 * Describes a scene object and everything below it as a tree that can be written as JSON. BuildAll
 * makes the message for one object, adds its components through the serializers and then calls
 * itself for each child through AddChildren.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Game.DevTools;

/// <summary>A scene object as the automation endpoint describes it.</summary>
public sealed class MessageObject
{
    /// <summary>
    /// Each level of children costs two levels of JSON, an array and an object, so 512 allows trees
    /// some 250 deep where the default of 64 would stop near 30.
    /// </summary>
    private static readonly JsonSerializerOptions Json = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, MaxDepth = 512 };

    public string? Name { get; init; }

    /// <summary>Pixels from the left and from the top of the window.</summary>
    public float[] Position { get; init; } = [];

    public List<MessageObject> Children { get; init; } = [];

    public bool IsActive { get; init; }

    /// <summary>By the full name of the component's type.</summary>
    public Dictionary<string, List<object>> Components { get; init; } = [];

    public string ToJson() => Name is null ? "" : JsonSerializer.Serialize(this, Json);
}

public sealed class MessageObjectBuilder
{
    private readonly SerializerFactory serializerFactory = new();

    public MessageObject BuildAll(SceneObject item)
    {
        var message = BuildMessage(item);
        AddComponents(item, message);
        AddChildren(item, message);
        return message;
    }

    /// <summary>
    /// The vertical axis is turned over: on a screen 1080 high, an object at Y 1000 is reported at
    /// 80.
    /// </summary>
    public MessageObject BuildMessage(SceneObject item) => new()
    {
        Name = item.Name,
        Position = [item.Position.X, Device.Current.ScreenSize.Y - item.Position.Y],
        IsActive = item.ActiveInHierarchy,
    };

    public void AddComponents(SceneObject item, MessageObject message)
    {
        foreach (var (type, serializer) in serializerFactory.Serializers)
        {
            // Only the first component that fits a serializer is described, so each list holds one
            // entry. A derived component fits too, and is filed under the serializer's type.
            if (item.Components.FirstOrDefault(type.IsInstanceOfType) is { } component)
                message.Components[type.FullName!] = [serializer.Serialize(component)];
        }
    }

    public void AddChildren(SceneObject item, MessageObject message) => message.Children.AddRange(item.Children.Select(BuildAll));
}
