namespace Quillet.Game;

/// <summary>A set of words as a ternary search tree.</summary>
public sealed class TSTNode
{
    private Node? root;

    /// <summary>Adds a word to the set.</summary>
    public void Put(string word)
    {
        if (word == "") throw new ArgumentException("A word has at least one letter", nameof(word));
        // The field that holds the node for the letter at the index.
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

        /// <summary>The next position in words that have <see cref="Letter"/> at this one.</summary>
        public Node? Next;

        /// <summary>Lower letters that other words have at the same position.</summary>
        public Node? Lower;

        /// <summary>Higher letters that other words have at the same position.</summary>
        public Node? Higher;

        /// <summary>Whether a word ends here. Longer words may continue with <see cref="Next"/>.</summary>
        public bool IsWordEnd;
    }
}
