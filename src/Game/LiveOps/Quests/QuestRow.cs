using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A row that shows a quest with its progress and rewards. The button claims the reward, or opens the part of the game where the player can make progress.
/// </summary>
public sealed class QuestRow : Panel
{
    private const float TextX = 128, TextWidth = 280, TextWidthWithoutButton = 400;

    private readonly Row rewardRow;

    public QuestRow(QuestRowContent content)
    {
        Picture = content.IsDone ? "ui/panel-cream" : "ui/panel-blue";
        Size = (TallCard.InnerWidth, 172);
        var textWidth = content.ButtonText is null ? TextWidthWithoutButton : TextWidth;
        Add(new Panel("Icon") { Picture = content.Icon, Size = (96, 96), Anchor = Left, X = 66 });
        Add(CreateText(content, textWidth));
        Bar = Add(CreateBar(content, textWidth));
        rewardRow = Add(CreateRewardRow(content.Rewards));
        if (content.IsClaimed) ShowCheckMark();
        Button = Add(CreateButton(content));
        if (content.IsNew) Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
    }

    public Button Button { get; }
    public Meter Bar { get; }

    /// <summary>Shows that the player has claimed the reward.</summary>
    public void ShowCheckMark()
    {
        rewardRow.Alpha = 0.5f;
        Add(new CheckMark(50) { Anchor = Right, Position = (-44, -40) }).PunchScale((0.3f, 0.3f), 0.4f, 2);
    }

    /// <summary>Creates the icons of rewards with their amounts.</summary>
    public static IEnumerable<Node> CreateRewards(IEnumerable<(int Id, int Count)> rewards) =>
        rewards.Select(static reward => RewardUtils.Instance.GetRewardObj(reward.Id, reward.Count)).OfType<Node>();

    /// <summary>Creates the text on a quest's progress bar, such as "3/10".</summary>
    public static Label CreateCountLabel(float count, float target) =>
        new() { Text = $"{Math.Min(count, target):#,0.##}/{target:#,0.##}", TextSize = Theme.Small, Color = Theme.Ink };

    /// <summary>Creates the text that is shown if a group has no quests.</summary>
    public static Panel CreateEmptyNotice(string text) => new()
    {
        Picture = "ui/panel-blue", Size = (TallCard.InnerWidth, 130),
        Children = [new Paragraph(text) { Size = (TallCard.InnerWidth - 80, 110) }],
    };

    private static Label CreateText(QuestRowContent content, float width) => new("Des")
    {
        Text = content.Text, TextSize = 30, MinTextSize = Theme.Small - 4, Color = Theme.Ink, Align = Align.Left,
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, 50), Size = (width, 44),
    };

    private static Meter CreateBar(QuestRowContent content, float width) => new()
    {
        Value = Math.Min(content.Count / content.Target, 1), BarPicture = content.IsDone ? "ui/fill-gold" : "ui/fill-green",
        Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, 6), Size = (width, 32),
        Children = [CreateCountLabel(content.Count, content.Target)],
    };

    private static Row CreateRewardRow(IEnumerable<(int Id, int Count)> rewards) => new()
    {
        FitWidth = true, FitHeight = true, Spacing = 20, Anchor = Left, Pivot = (0, 0.5f), Position = (TextX, -44),
        Children = [.. CreateRewards(rewards)],
    };

    private static Button CreateButton(QuestRowContent content)
    {
        var tone = content.IsDone ? Theme.Green : Theme.Blue;
        var text = content.IsDone ? LanguageManager.Get("Common_Btn_Claim_Small") : content.ButtonText ?? "";
        return new(tone, text, Theme.Body)
        {
            Picture = tone.Small, Size = (152, 78), Anchor = Right, X = -88, Active = content.ButtonText is not null,
            Click = OnClick,
        };

        void OnClick()
        {
            Sound.Instance?.PlayButton(Sound.Button.Default);
            // If there are two saved games, the player must first choose which one to keep. Otherwise the reward could go into the other one and be
            // lost with it.
            if (content.IsDone && AppFacade.Instance.GetDataSyncManager.PromptForChoice()) return;
            content.Click?.Invoke();
        }
    }
}
