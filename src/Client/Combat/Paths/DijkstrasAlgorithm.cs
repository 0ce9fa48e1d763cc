/*
 * Computes shortest ways over a weight matrix whose row and column numbers are the positions in
 * the vertex list. FindPath turns nodes into indices, lets Run fill distances and parents, and
 * walks the parents back from the end. The Debug methods print the matrix or the arrays that Run
 * returned. The graph is read anew on each call and nothing is cached.
 */
using System.Globalization;
using System.Text;

namespace Halden.Combat.Paths;

/// <summary>Finds the cheapest way through a small graph.</summary>
/// <param name="graph">The weight of the edge from one vertex to another; 0 or less is no edge.</param>
public sealed class DijkstrasAlgorithm<T>(float[,] graph, List<T> vertices) : IPathfinder<T>
{
    const int NoParent = -1;

    public IPath<T> FindPath(T startNode, T endNode)
    {
        int start = IndexOf(startNode);
        int end = IndexOf(endNode);
        var (distances, parents) = Run(graph, start, vertices.Count);
        // No distance means unreachable: the path then holds just the end node and is not valid.
        if (distances[end] is not { } weight) return new Path<T>([endNode], false, 0);

        var path = new List<T>();
        // Parents lead from the end to the start, whose parent is NoParent, hence the Reverse
        // below.
        for (int i = end; i != NoParent; i = parents[i]) path.Add(vertices[i]);
        path.Reverse();
        return new Path<T>(path, true, weight);
    }

    /// <summary>
    /// With edges 0-1 of 1, 1-2 of 2 and 0-2 of 5 and source 0, vertex 2 first gets 5, then 3 by
    /// way of 1: distances 0, 1, 3 and parents -1, 0, 1. A null distance marks a vertex not
    /// reached.
    /// </summary>
    public static (float?[] Distances, int[] Parents) Run(float[,] graph, int src, int size)
    {
        float?[] distances = new float?[size];
        int[] parents = new int[size];
        bool[] visited = new bool[size];
        Array.Fill(parents, NoParent);
        distances[src] = 0;
        // One pass fewer than vertices is enough, as the last one left has no open neighbour to
        // improve.
        for (int pass = 1; pass < size; pass++)
        {
            int u = MinDistanceIndex(distances, visited);
            visited[u] = true;
            // Comparing with null yields false, so the negated test accepts the first distance
            // found; on a tie the earlier parent stays.
            for (int v = 0; v < size; v++)
                if (!visited[v] && graph[u, v] > 0 && distances[u] + graph[u, v] is { } distance && !(distances[v] <= distance))
                {
                    distances[v] = distance;
                    parents[v] = u;
                }
        }
        return (distances, parents);
    }

    /// <summary>
    /// Returns 0 when no open vertex has been reached. Run can bear that: vertex 0 is then either
    /// unreached, and its null sum improves nothing, or already expanded.
    /// </summary>
    public static int MinDistanceIndex(float?[] distance, bool[] visited)
    {
        float min = float.MaxValue;
        int index = 0;
        for (int i = 0; i < distance.Length; i++)
            if (!visited[i] && distance[i] < min)
            {
                min = distance[i]!.Value;
                index = i;
            }
        return index;
    }

    public static string DebugGraph(IReadOnlyList<T> nodes, float[,] graph)
    {
        var text = new StringBuilder().AppendLine($"Graph (size {nodes.Count}):");
        text.AppendLine(string.Concat(nodes.Select((_, i) => $"\t{i}")));
        for (int row = 0; row < nodes.Count; row++)
        {
            text.Append(row);
            for (int column = 0; column < nodes.Count; column++) text.Append(CultureInfo.InvariantCulture, $"\t{graph[row, column]:0.0}");
            text.AppendLine();
        }
        text.AppendLine();
        for (int i = 0; i < nodes.Count; i++) text.AppendLine($"{i} - {nodes[i]}");
        return text.ToString();
    }

    /// <summary>
    /// Expects the arrays of a Run from src over these same vertices.
    /// </summary>
    public string DebugSolution(int src, float?[] dist, int[] parents)
    {
        var text = new StringBuilder().AppendLine($"Destination: {src} ({vertices[src]})").AppendLine("Vertex\t\tDistance\tPath\t\tName");
        for (int i = 0; i < vertices.Count; i++)
        {
            text.Append(i);
            if (dist[i] is { } distance)
            {
                text.Append(CultureInfo.InvariantCulture, $"\t\t{distance}\t\t");
                DebugPath(i, parents, text);
            }
            else text.Append("\t\t-\t\t-");
            text.AppendLine($"\t\t{vertices[i]}");
        }
        return text.ToString();
    }

    /// <summary>
    /// Recurses before it appends, so the indices come out from the source to the vertex.
    /// </summary>
    public static void DebugPath(int currentVertex, int[] parents, StringBuilder sb)
    {
        if (currentVertex == NoParent) return;
        DebugPath(parents[currentVertex], parents, sb);
        sb.Append(currentVertex).Append(' ');
    }

    /// <summary>
    /// Unknown nodes throw here, before a -1 could be used as an index; of equal nodes the first
    /// counts.
    /// </summary>
    int IndexOf(T node) => vertices.IndexOf(node) is >= 0 and var index ? index : throw new ArgumentException($"Node isn't a part of graph: {node}");
}
