namespace Quillet.Game;

/// <summary>The word preview above the letter wheel. It shows the linked letters. When a word is found, they fly from here to the board.</summary>
public sealed class TextPreview : Component
{
    private const int MaxLetters = 12;
    private const float Height = 66;
    private const float TextSize = 46;
    private const float LetterSpacing = 7;
    private const float Margin = 30;

    /// <summary>Seconds for which the letters stay visible after the word was submitted, since their flight to the board starts here.</summary>
    private const float DefaultClearDelay = 0.1f;

    private const float FadeDuration = 0.15f;
    private const float ShakeDuration = 0.35f;

    /// <summary>
    /// Seconds before the next call of <see cref="Clear"/> hides the letters. The delay is longer after a wrong word, which is shaken first.
    /// </summary>
    private float clearDelay = DefaultClearDelay;

    /// <summary>The parent of the background and the letters.</summary>
    public required Node Content { get; init; }

    public required Panel ImageBG { get; init; }

    /// <summary>The labels for the letters, as many as the longest word needs.</summary>
    public required Label[] Texts { get; init; }

    /// <summary>The word that the player is swiping. Empty after the word was submitted, although its letters stay visible a little longer.</summary>
    public string Word { get; private set; } = "";

    public static TextPreview Create()
    {
        var back = new Panel("Back") { Picture = "ui/pill", Size = (Height, Height) };
        var letters = new Label[MaxLetters];
        for (var i = 0; i < MaxLetters; i++)
            letters[i] = new Label($"Letter{i}") { TextSize = TextSize, Size = (TextSize, Height), Active = false };
        var content = new Node("Content") { Children = [back, .. letters] };
        var strip = new Node("TextPreview") { Size = (Height, Height), Children = [content] };
        return strip.AddComponent(new TextPreview { Content = content, ImageBG = back, Texts = letters });
    }

    /// <summary>Creates a node with one label per letter, for a copy of the word that flies away.</summary>
    public static Node CreateFlyingWord() => new("FlyingWord")
    {
        Children = [.. Enumerable.Range(0, MaxLetters).Select(static _ => new Label { OutlineColor = Theme.Coral.Dark, OutlineWidth = 4 })],
    };

    /// <summary>Copies the letters to a node that <see cref="CreateFlyingWord"/> has created.</summary>
    public void CopyTo(Node flyingWord)
    {
        for (var i = 0; i < flyingWord.Children.Count; i++)
        {
            var copy = (Label)flyingWord.Children[i];
            copy.Active = Texts[i].Active;
            copy.Text = Texts[i].Text;
            copy.TextSize = Texts[i].TextSize;
            copy.Position = Texts[i].Position;
        }
    }

    public void SetWord(string word)
    {
        var hasNewLetter = word.Length > Word.Length;
        Word = word;
        Content.Active = word.Length > 0;
        Content.KillTweens();
        Content.X = 0;
        Content.Alpha = 1;
        for (var i = 0; i < Texts.Length; i++)
        {
            Texts[i].Active = i < word.Length;
            if (i < word.Length) Texts[i].SetText(word.AsSpan(i, 1));
        }
        if (word.Length > 0) ArrangeLetters();
        if (hasNewLetter) PlayPopAnimation(Texts[word.Length - 1]);
    }

    /// <summary>Shakes a wrong word, and keeps it visible until the shaking ends.</summary>
    public void Shake()
    {
        clearDelay = ShakeDuration;
        Content.PunchPosition((18, 0), ShakeDuration, swings: 4);
    }

    public void Clear()
    {
        Word = "";
        After(clearDelay, FadeOut);
        clearDelay = DefaultClearDelay;
    }

    protected override void OnCreate() => Content.Active = false;

    private void FadeOut()
    {
        // The preview must stay visible if the player has already begun the next word.
        if (Word.Length > 0) return;
        Content.FadeTo(0, FadeDuration).Then(() => Content.Active = false);
    }

    /// <summary>Centres the letters of the word, and fits the background to their width.</summary>
    private void ArrangeLetters()
    {
        var width = -LetterSpacing;
        for (var i = 0; i < Word.Length; i++) width += Texts[i].TextExtent.X + LetterSpacing;
        var x = -width / 2;
        for (var i = 0; i < Word.Length; i++)
        {
            var halfWidth = Texts[i].TextExtent.X / 2;
            Texts[i].X = x + halfWidth;
            x += halfWidth * 2 + LetterSpacing;
        }
        ImageBG.Width = Math.Max(width + 2 * Margin, Height);
    }

    private static void PlayPopAnimation(Label letter)
    {
        letter.KillTweens();
        letter.Scale = (0.7f, 0.7f);
        letter.ScaleTo(1, 0.18f).Ease(Ease.BackOut);
    }
}
