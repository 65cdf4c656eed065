/*
 * Passes one update on to its registered objects in order of registration. It is itself an
 * IUpdatable, so composites can be nested. An object registered during the walk is still updated
 * in it.
 */
namespace Tidecall.Core;

public interface IUpdatable
{
    void OnUpdate(float deltaTime);
}

public sealed class CompositeUpdatable : IUpdatable
{
    private readonly List<IUpdatable> objects = [];

    public void Register(IUpdatable updatable)
    {
        if (!objects.Contains(updatable))
            objects.Add(updatable);
    }

    public void Unregister(IUpdatable updatable) => objects.Remove(updatable);

    public void OnUpdate(float deltaTime)
    {
        // By index, because objects come and go during the walk.
        for (var i = 0; i < objects.Count; i++)
            objects[i].OnUpdate(deltaTime);
    }
}
