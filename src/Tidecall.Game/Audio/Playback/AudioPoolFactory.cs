/*
 * Makes audio nodes on demand for a queue pool, each with a scene object and a source of its own
 * below audioSourceRoot. A node is registered for updates when it is made and stays so, even while
 * it rests in the pool, until the pool disposes of it.
 */
namespace Tidecall.Game.Audio;

/// <summary>Makes as many nodes as clips play at once, and keeps up to a limit of them for later.</summary>
public sealed class AudioPoolFactory : IPool<AudioNode>, IDisposable
{
    private readonly SceneObject audioSourceRoot;
    private readonly AudioContext audioContext;
    private readonly QueuePool<AudioNode> queuePool;

    public AudioPoolFactory(SceneObject audioSourceRoot, AudioContext audioContext, int limit)
    {
        (this.audioSourceRoot, this.audioContext) = (audioSourceRoot, audioContext);
        queuePool = new QueuePool<AudioNode>(CreateNode, 0, limit, DisposeNode);
    }

    public int Count => queuePool.GetPoolSize();

    public AudioNode GetInstance() => queuePool.GetItem();

    /// <summary>
    /// ToList takes the nodes out before the first goes back; taken and released in turn, one node
    /// could serve each request.
    /// </summary>
    public void AddNewInstances(int amount) => Enumerable.Range(0, amount).Select(_ => GetInstance()).ToList().ForEach(ReleaseInstance);

    public void ReleaseInstance(AudioNode instance) => queuePool.FreeItem(instance);

    public void ReleaseAllInstances() => queuePool.FreeAllItems();

    public void Dispose() => queuePool.Dispose();

    private AudioNode CreateNode()
    {
        // Starts inactive; the node switches it on when it has a clip and off again when it stops.
        var holder = new SceneObject("AudioSource") { Active = false };
        var node = new AudioNode(holder.Add(new AudioSource()), audioContext);
        audioSourceRoot.Add(holder);
        audioContext.UpdateManager.Register(node);
        return node;
    }

    private void DisposeNode(AudioNode node)
    {
        audioContext.UpdateManager.Unregister(node);
        if (node.Source.Exists())
            node.Source.Object.Destroy();
    }
}
