using System.Collections;

namespace Tidecall.Core.Attic;

/// <summary>A tree that is enumerated level by level.</summary>
public sealed class SimpleTree<T> : IEnumerable<T>
{
    public TreeNode? Head { get; set; }

    /// <summary>Without a parent the node becomes the head, in place of the whole tree.</summary>
    public TreeNode Add(T value, TreeNode? parent)
    {
        var node = new TreeNode(value);
        if (parent is null)
            Head = node;
        else
            parent.ChildrenNodes.Add(node);
        return node;
    }

    public IEnumerator<T> GetEnumerator()
    {
        var queue = new Queue<TreeNode>(Head is null ? [] : [Head]);
        while (queue.TryDequeue(out var node))
        {
            yield return node.Value;
            node.ChildrenNodes.ForEach(queue.Enqueue);
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public sealed class TreeNode(T value)
    {
        public T Value { get; } = value;
        public List<TreeNode> ChildrenNodes { get; } = [];
    }
}
