/*
 * Sets the ComputeOrder of nodes by recursing from each one to its inputs, so the edges must be
 * attached first. DepthFirst counts up from 0 and gives LoopComputeOrder to the nodes on a cycle
 * or downstream of one. BreadthFirst derives a number from those of the inputs, and a cycle or an
 * input that can't be processed makes everything downstream invalid.
 */
namespace Tidecall.Core;

/// <summary>Numbers nodes so that each comes after all of its inputs.</summary>
internal static class GraphOrder
{
    private const int MaxDepth = 1000;

    public static void DepthFirst(List<BaseNode> nodes)
    {
        var seen = new HashSet<BaseNode>(nodes.Count);
        // Holds the nodes whose visit is still going on. Meeting one of them again means a cycle,
        // whereas a node that was merely seen may just feed two others.
        var path = new HashSet<BaseNode>();
        var sorted = new List<BaseNode>(nodes.Count);
        var closingCycles = new Stack<BaseNode>();
        nodes.ForEach(Visit);

        var looped = new HashSet<BaseNode>();
        // Following the outputs from the node that closes a cycle reaches the rest of the cycle
        // and all that depends on it.
        while (closingCycles.TryPop(out var node))
        {
            if (looped.Add(node))
                node.GetOutputNodes().ToList().ForEach(closingCycles.Push);
        }

        var next = 0;
        foreach (var node in sorted)
        {
            // A node that can't be processed uses up no number: in a chain of three whose middle
            // one can't, the orders are 0, -1 and 1.
            if (looped.Contains(node))
                node.ComputeOrder = BaseGraph.LoopComputeOrder;
            else
                node.ComputeOrder = node.CanProcess ? next++ : BaseGraph.InvalidComputeOrder;
        }

        void Visit(BaseNode node)
        {
            if (!seen.Add(node))
                return;

            path.Add(node);
            foreach (var port in node.InputPorts)
            {
                foreach (var edge in port.Edges)
                {
                    if (path.Contains(edge.OutputNode))
                        closingCycles.Push(node);
                    Visit(edge.OutputNode);
                }
            }

            path.Remove(node);
            // Added after its inputs, which puts them earlier in the list.
            sorted.Add(node);
        }
    }

    /// <summary>A node's order is one more than the sum of its inputs' orders.</summary>
    public static void BreadthFirst(List<BaseNode> nodes)
    {
        var orders = new Dictionary<BaseNode, int>();
        foreach (var node in nodes)
            node.ComputeOrder = OrderOf(node, 0);

        int OrderOf(BaseNode node, int depth)
        {
            if (depth > MaxDepth)
            {
                PlatformLog.Error("Recursion error while updating compute order");
                return BaseGraph.InvalidComputeOrder;
            }

            // A node counts as invalid until its inputs are known, which is what a cycle finds.
            if (!orders.TryAdd(node, BaseGraph.InvalidComputeOrder) || !node.CanProcess)
                return orders[node];

            var order = 1;
            foreach (var input in node.GetInputNodes())
            {
                var inputOrder = OrderOf(input, depth + 1);
                if (inputOrder == BaseGraph.InvalidComputeOrder)
                    return inputOrder;
                // Two nodes without inputs have order 1 each, so a node fed by both gets 3, as
                // does one with two edges from the same node.
                order += inputOrder;
            }

            return orders[node] = order;
        }
    }
}
