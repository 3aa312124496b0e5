namespace Quillet.Game;

/// <summary>The strip above the wheel that shows the word while it is formed. Found letters start their flight here.</summary>
public sealed class TextPreview : Component
{
    private const int Slots = 12;
    private const float Height = 66, TextSize = 46, Gap = 7, Edge = 30;
    /// <summary>The letters stay for a moment after the word has gone, since flights start from them.</summary>
    private const float ClearDelay = 0.1f, FadeTime = 0.15f, ShakeTime = 0.35f;

    private float stays = ClearDelay;

    public required Node content { get; init; }
    public required Panel ImageBG { get; init; }
    public required Label[] Texts { get; init; }

    public string Word { get; private set; } = "";

    public static TextPreview Create()
    {
        var back = new Panel("Back") { Picture = "ui/pill", Size = (Height, Height) };
        var letters = new Label[Slots];
        for (var i = 0; i < Slots; i++) letters[i] = new Label($"Letter{i}") { TextSize = TextSize, Size = (TextSize, Height), Active = false };
        var content = new Node("Content") { Children = [back, .. letters] };
        var strip = new Node("TextPreview") { Size = (Height, Height), Children = [content] };
        return strip.AddComponent(new TextPreview { content = content, ImageBG = back, Texts = letters });
    }

    /// <summary>Carries the letters of the strip elsewhere.</summary>
    public static Node CreateFlyingWord() => new("FlyingWord")
    {
        Children = [.. Enumerable.Range(0, Slots).Select(static _ => new Label { Outline = Theme.Coral.Dark, OutlineWidth = 4 })],
    };

    public void SetWord(string word)
    {
        var added = word.Length > Word.Length;
        Word = word;
        content.Active = word.Length > 0;
        content.KillTweens();
        (content.X, content.Alpha) = (0, 1);
        for (var i = 0; i < Texts.Length; i++)
        {
            Texts[i].Active = i < word.Length;
            if (i < word.Length) Texts[i].SetText(word.AsSpan(i, 1));
        }
        if (word.Length > 0) Arrange();
        if (added) Pop(Texts[word.Length - 1]);
    }

    /// <summary>It isn't a word: it shakes its head before it goes.</summary>
    public void Shake()
    {
        stays = ShakeTime;
        content.PunchPosition((18, 0), ShakeTime, swings: 4);
    }

    public void Clear()
    {
        Word = "";
        After(stays, Empty);
        stays = ClearDelay;
    }

    protected override void OnCreate() => content.Active = false;

    private void Empty()
    {
        // The next word may have begun.
        if (Word.Length > 0) return;
        content.FadeTo(0, FadeTime).Then(() => content.Active = false);
    }

    private void Arrange()
    {
        var width = -Gap;
        for (var i = 0; i < Word.Length; i++) width += Texts[i].TextExtent.X + Gap;
        var x = -width / 2;
        for (var i = 0; i < Word.Length; i++)
        {
            var half = Texts[i].TextExtent.X / 2;
            Texts[i].X = x + half;
            x += half * 2 + Gap;
        }
        ImageBG.Width = Math.Max(width + 2 * Edge, Height);
    }

    private static void Pop(Label letter)
    {
        letter.KillTweens();
        letter.Scale = (0.7f, 0.7f);
        letter.ScaleTo(1, 0.18f).Ease(Ease.BackOut);
    }
}
