namespace Quillet.Game;

/// <summary>A set of words as a ternary search tree.</summary>
public sealed class TSTNode
{
    private Node? root;

    public void Put(string key)
    {
        if (key == "") throw new ArgumentException("A word has at least one letter", nameof(key));
        ref var link = ref root;
        var index = 0;
        while (true)
        {
            link ??= new Node(key[index]);
            var node = link;
            if (key[index] < node.c) link = ref node.left;
            else if (key[index] > node.c) link = ref node.right;
            else if (index < key.Length - 1)
            {
                index++;
                link = ref node.mid;
            }
            else
            {
                node.isLeaf = true;
                return;
            }
        }
    }

    /// <summary>Returns whether the set contains the word.</summary>
    public bool Get(string? key)
    {
        if (string.IsNullOrEmpty(key)) return false;
        var node = root;
        var index = 0;
        while (node is not null)
        {
            if (key[index] < node.c) node = node.left;
            else if (key[index] > node.c) node = node.right;
            else if (index < key.Length - 1)
            {
                index++;
                node = node.mid;
            }
            else return node.isLeaf;
        }
        return false;
    }

    private sealed class Node(char c)
    {
        public readonly char c = c;

        /// <summary>The next letters of words that have <see cref="c"/> at this position.</summary>
        public Node? mid;

        // The letters before and after c that other words have at this position.
        public Node? left;
        public Node? right;

        /// <summary>Whether a word ends here. Longer words may continue below.</summary>
        public bool isLeaf;
    }
}
