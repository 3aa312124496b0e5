using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The counter, and the way of a word to it.</summary>
public sealed partial class ExtraWordComponent
{
    private const string zerostart = nameof(zerostart), start = nameof(start);
    private const float m_state1Time = 0.25f, m_state2Time = 0.3f, FlightTime = m_state1Time + m_state2Time;
    /// <summary>How far a word rises before it leaves, in world units.</summary>
    private const float m_quarter = 0.35f;

    private readonly List<Node> inFlight = [];

    public required TextPreview TextPreviewScript { get; init; }
    /// <summary>Carries the word.</summary>
    public required Node flyMidTrans { get; init; }
    public required Node extraWordCanvasObj { get; init; }
    public required Badge m_bonusNumberBg { get; init; }
    /// <summary>The number on the sign that says which words are too short.</summary>
    public required Label m_DisableText { get; init; }
    public required Particles m_parSys { get; init; }
    public required Animator m_ani { get; init; }

    /// <summary>A book that opens the list of the words.</summary>
    public static Node Create(TextPreview preview, Node flyLayer)
    {
        var count = new Badge { Name = "BonesNumBG" };
        var shortest = new Label { TextSize = Theme.Small, Color = Theme.Ink, Outline = Color.White, OutlineWidth = 3 };
        var sign = new Panel("TooShort")
        {
            Picture = "ui/letter-back", Size = (44, 44), Anchor = BottomLeft, Position = (14, 14),
            Children = [
                new Panel { Picture = "ui/ring", Color = Theme.Coral, Size = (60, 60) },
                new Panel { Picture = "ui/pill", Color = Theme.Coral, Size = (44, 5), Rotation = 45 },
                shortest,
            ],
        };
        var burst = new Particles("Burst")
        {
            Picture = "ui/spark", Tints = [Color.White, "#fff3b0"], Lifetime = (0.3f, 0.6f), Speed = (90, 260), Drag = 3, PieceSize = (14, 30), SizesOverLifetime = [1, 0],
        };
        var clips = new Animator();
        var button = new Button
        {
            Name = "Counter", Picture = Theme.Coral.Round, Icon = "ui/icon-book", IconSize = 76, Size = (116, 116), Active = false,
            Children = [count, sign, burst], Components = [clips, new AniEvents()],
        };
        clips.Add(start, () => new Sequence(button)
            .Insert(0, () => clips.RaiseEvent(AniEvents.CountChanges))
            .Insert(0, button.PunchScale((0.16f, 0.16f), 0.35f, 2)));
        clips.Add(zerostart, () => new Sequence(button)
            .Insert(0, () => clips.RaiseEvent(AniEvents.CountChanges))
            .Insert(0, button.PunchScale((0.16f, 0.16f), 0.35f, 2))
            .Insert(0, () => count.Scale = Vec2.Zero)
            .Insert(0, count.ScaleTo(1, 0.3f).Ease(Ease.BackOut)));

        var words = new ExtraWordComponent
        {
            TextPreviewScript = preview, flyMidTrans = flyLayer, extraWordCanvasObj = button, m_bonusNumberBg = count, m_DisableText = shortest,
            m_parSys = burst, m_ani = clips,
        };
        button.Click = words.ShowExtrawordDialog;
        return new Node("ExtraWord") { Children = [button], Components = [words] };
    }

    public void ShowExtraWord(bool show) => extraWordCanvasObj.Active = show;

    /// <summary>Shows how many words have arrived.</summary>
    public void ChangeExtraCountText()
    {
        var arrived = BonusWordCount - inFlight.Count;
        m_bonusNumberBg.Text = arrived > 0 ? $"{arrived}" : "";
    }

    private void ShowCounter()
    {
        while (inFlight.Count > 0) Land(inFlight[^1]);
        m_DisableText.Text = $"{DisableWord}";
        m_DisableText.Parent!.Active = ShowDisableWordGuide;
        ChangeExtraCountText();
    }

    /// <summary>The letters leave the strip above the wheel, rise a little and dive into the counter.</summary>
    private void Fly()
    {
        var word = ObjectPool.instance.m_bonusGameObjectPool.Allocate();
        inFlight.Add(word);
        flyMidTrans.Add(word);
        for (var i = 0; i < word.Children.Count; i++)
        {
            var (letter, slot) = ((Label)word.Children[i], TextPreviewScript.Texts[i]);
            letter.Active = slot.Active;
            (letter.Text, letter.TextSize, letter.Position) = (slot.Text, slot.TextSize, slot.Position);
        }
        var from = TextPreviewScript.Node.WorldPosition;
        var above = from + (0, m_quarter);
        (word.WorldPosition, word.Scale, word.Active) = (from, Vec2.One, true);
        new Sequence(word)
            .Append(word.MoveInWorldTo(above, m_state1Time))
            .Insert(0, word.ScaleTo(1.5f, m_state1Time))
            .Insert(m_state1Time, word.MoveInWorldTo(extraWordCanvasObj.WorldPosition, m_state2Time).Ease(Ease.QuadIn))
            .Insert(m_state1Time, word.ScaleTo(0.1f, m_state2Time).Ease(Ease.QuadIn))
            .Then(() => Arrive(word));
    }

    private void Arrive(Node word)
    {
        var first = BonusWordCount == inFlight.Count;
        Land(word);
        m_parSys.Burst(14);
        m_ani.Play(first ? zerostart : start);
        Sound.instance?.Play(Sound.Others.ExtraGet, 1);
    }

    private void Land(Node word)
    {
        inFlight.Remove(word);
        ObjectPool.instance.m_bonusGameObjectPool.Recycle(word);
    }
}
