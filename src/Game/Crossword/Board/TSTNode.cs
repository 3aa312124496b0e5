namespace Quillet.Game;

/// <summary>A set of words as a ternary search tree.</summary>
public sealed class TSTNode
{
    private Node? root;

    public void Put(string key)
    {
        if (key == "") throw new ArgumentException("A word has at least one letter", nameof(key));
        ref var place = ref root;
        for (var d = 0; ;)
        {
            var node = place ??= new Node(key[d]);
            if (key[d] < node.c) place = ref node.left;
            else if (key[d] > node.c) place = ref node.right;
            else if (++d < key.Length) place = ref node.mid;
            else
            {
                node.isLeaf = true;
                return;
            }
        }
    }

    /// <summary>Whether it was put in as a whole word.</summary>
    public bool Get(string? key)
    {
        if (string.IsNullOrEmpty(key)) return false;
        var node = root;
        for (var d = 0; node is not null;)
        {
            if (key[d] < node.c) node = node.left;
            else if (key[d] > node.c) node = node.right;
            else if (++d < key.Length) node = node.mid;
            else return node.isLeaf;
        }
        return false;
    }

    private sealed class Node(char c)
    {
        public readonly char c = c;
        /// <summary>What follows in words that have the letter here.</summary>
        public Node? mid;
        public Node? left;
        public Node? right;
        public bool isLeaf;
    }
}
