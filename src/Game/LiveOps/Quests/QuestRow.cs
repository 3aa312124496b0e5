using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>What a row tells: what is to be done, how much of it is, and what it brings.</summary>
public sealed record QuestRowContent(Picture Icon, string Text, float Count, float Target)
{
    /// <summary>By the numbers that rewards have.</summary>
    public IEnumerable<(int Id, int Count)> Rewards { get; init; } = [];
    public bool IsNew { get; init; }
    /// <summary>The reward was taken, and the row stays.</summary>
    public bool IsClaimed { get; init; }
    /// <summary>What stands on the button; none for a row without one.</summary>
    public string? ButtonText { get; init; }
    public Action? Click { get; init; }

    public bool IsDone => Count >= Target;
}

/// <summary>
/// A quest on one of the panels: what is to be done, how much of it is, what it brings, and a button that leads there or takes
/// the reward.
/// </summary>
public sealed class QuestRow : Panel
{
    private const float TextAt = 128, TextWidth = 280;

    private readonly Row rewards;

    public QuestRow(QuestRowContent line)
    {
        var (done, width) = (line.IsDone, line.ButtonText is null ? TextWidth + 120 : TextWidth);
        (Picture, Size) = (done ? "ui/panel-cream" : "ui/panel-blue", (TallCard.InnerWidth, 172));
        Add(new Panel("Icon") { Picture = line.Icon, Size = (96, 96), Anchor = Left, X = 66 });
        Add(new Label("Des")
        {
            Text = line.Text, TextSize = 30, MinTextSize = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 50), Size = (width, 44),
        });
        Bar = Add(new Meter
        {
            Value = Math.Min(line.Count / line.Target, 1), Bar = done ? "ui/fill-gold" : "ui/fill-green",
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 6), Size = (width, 32),
            Children = [CreateCountLabel(line.Count, line.Target)],
        });
        rewards = Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 20, Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, -44),
            Children = [.. line.Rewards.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>()],
        });
        if (line.IsClaimed) ShowCheckMark();
        var tone = done ? Theme.Green : Theme.Blue;
        Button = Add(new Button(tone, done ? LanguageManager.Get("Common_Btn_Claim_Small") : line.ButtonText ?? "", Theme.Body)
        {
            Picture = tone.Small, Size = (152, 78), Anchor = Right, X = -88, Active = line.ButtonText is not null,
            Click = () =>
            {
                Sound.instance?.PlayButton(Sound.Button.Default);
                // Rewards come once, and would go with the game that goes.
                if (!done || !AppFacade.Instance.GetDataSyncManager.PromptForChoice()) line.Click?.Invoke();
            },
        });
        if (line.IsNew) Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
    }

    public QuestRow(EventQuestItem quest, string go, Action claim)
        : this(new($"{Const.ActivitysBundleFolder}/{quest.ImageName}", quest.DES, quest.CurrentSubTaskFinishCount, quest.totalSubTaskCount)
        {
            Rewards = quest.GetRewarDictionary().Select(static reward => (int.Parse(reward.Key), reward.Value)),
            IsNew = quest.showState == EventQuestItem.ShowingState.NotShowed,
            ButtonText = go,
            Click = () =>
            {
                if (quest.EventQuestItemFinished()) claim();
                else CUtils.Go(quest.ClickGoID);
            },
        })
    { }

    public Button Button { get; }
    public Meter Bar { get; }

    /// <summary>The reward is taken, and the row stays.</summary>
    public void ShowCheckMark()
    {
        rewards.Alpha = 0.5f;
        Add(new CheckMark(50) { Anchor = Right, Position = (-44, -40) }).PunchScale((0.3f, 0.3f), 0.4f, 2);
    }

    /// <summary>Stands on the bar.</summary>
    public static Label CreateCountLabel(float done, float aim) =>
        new() { Text = $"{Math.Min(done, aim):#,0.##}/{aim:#,0.##}", TextSize = Theme.Small, Color = Theme.Ink };

    /// <summary>Between two groups of quests.</summary>
    public static Label CreateTitle(string text) => new() { Text = text, TextSize = 38, Color = Theme.Ink, Size = (TallCard.InnerWidth, 50) };

    /// <summary>Where a group has none.</summary>
    public static Panel CreateEmptyNotice(string text) => new()
    {
        Picture = "ui/panel-blue", Size = (TallCard.InnerWidth, 130),
        Children = [new Paragraph(text) { Size = (TallCard.InnerWidth - 80, 110) }],
    };
}
