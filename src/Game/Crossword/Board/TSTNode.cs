namespace Quillet.Game;

/// <summary>A set of words, stored as a ternary search tree.</summary>
public sealed class TSTNode
{
    private Node? root;

    /// <summary>Adds a word to the set.</summary>
    public void Put(string word)
    {
        if (word == "") throw new ArgumentException("A word has at least one letter", nameof(word));
        // A reference to the field that holds the node for the current letter. If the field is empty, the node is created there.
        ref var link = ref root;
        var index = 0;
        while (true)
        {
            link ??= new Node(word[index]);
            var node = link;
            if (word[index] < node.Letter) link = ref node.Lower;
            else if (word[index] > node.Letter) link = ref node.Higher;
            else if (index < word.Length - 1)
            {
                index++;
                link = ref node.Next;
            }
            else
            {
                node.IsWordEnd = true;
                return;
            }
        }
    }

    /// <summary>Returns whether the set contains the word.</summary>
    public bool Get(string? word)
    {
        if (string.IsNullOrEmpty(word)) return false;
        var node = root;
        var index = 0;
        while (node is not null)
        {
            if (word[index] < node.Letter) node = node.Lower;
            else if (word[index] > node.Letter) node = node.Higher;
            else if (index < word.Length - 1)
            {
                index++;
                node = node.Next;
            }
            else return node.IsWordEnd;
        }
        return false;
    }

    private sealed class Node(char letter)
    {
        public readonly char Letter = letter;

        /// <summary>The part of the tree for the letter that follows this one in a word.</summary>
        public Node? Next;

        /// <summary>The part of the tree for lower letters at the same position of a word.</summary>
        public Node? Lower;

        /// <summary>The part of the tree for higher letters at the same position of a word.</summary>
        public Node? Higher;

        /// <summary>Whether a word ends with this letter. Longer words may continue in <see cref="Next"/>.</summary>
        public bool IsWordEnd;
    }
}
