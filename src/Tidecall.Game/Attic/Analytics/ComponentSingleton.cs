namespace Tidecall.Game.Attic;

/// <summary>A component of which there is one, made when it is first asked for.</summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>, new()
{
    /// <summary>Null once the program is quitting.</summary>
    public static T? Instance => Host.Current.IsQuitting ? null
        : Scenes.Find<T>() ?? Scenes.Lasting.Add(new SceneObject($"Autocreated {typeof(T).FullName}")).Add(new T());
}
