using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// A quest on one of the panels: what is to be done, how much of it is, what it brings, and a button that leads there or takes
/// the reward.
/// </summary>
public sealed class QuestRow : Panel
{
    private const float TextAt = 128, TextWidth = 280;

    public QuestRow(EventQuestItem quest, string go, Action claim)
    {
        var done = quest.EventQuestItemFinished();
        (Picture, Size) = (done ? "ui/panel-cream" : "ui/panel-blue", (TallCard.Inside, 172));
        Add(new Panel("Icon") { Picture = $"{Const.ActivitysBundleFolder}/{quest.ImageName}", Size = (96, 96), Anchor = Left, X = 66 });
        Add(new Label("Des")
        {
            Text = quest.DES, TextSize = 30, BestFitFrom = Theme.Small, Color = Theme.Ink, Align = Align.Left,
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 50), Size = (TextWidth, 44),
        });
        var progress = Math.Min(quest.CurrentSubTaskFinishCount, quest.totalSubTaskCount);
        Add(new Meter
        {
            Value = (float)progress / quest.totalSubTaskCount, Bar = done ? "ui/fill-gold" : "ui/fill-green",
            Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, 6), Size = (TextWidth, 32),
            Children = [new Caption($"{progress}/{quest.totalSubTaskCount}", Theme.Small, Theme.Blue)],
        });
        Add(new Row
        {
            FitWidth = true, FitHeight = true, Spacing = 20, Anchor = Left, Pivot = (0, 0.5f), Position = (TextAt, -44),
            Children = [.. quest.GetRewarDictionary().Select(static reward => RewardUtils.Instance.GetRewardObj(int.Parse(reward.Key), reward.Value)).OfType<Node>()],
        });
        Button = Add(new Button(done ? Theme.Green : Theme.Blue, done ? LanguageManager.Get("Common_Btn_Claim_Small") : go, Theme.Body)
        {
            Picture = (done ? Theme.Green : Theme.Blue).Small, Size = (152, 78), Anchor = Right, X = -88,
            Click = () =>
            {
                Sound.instance?.PlayButton(Sound.Button.Default);
                if (done) claim();
                else CUtils.Go(quest.ClickGoID);
            },
        });
        if (quest.showState == EventQuestItem.ShowingState.NotShowed) Add(new Badge("New") { Anchor = TopLeft, Position = (34, -18) });
    }

    public Button Button { get; }

    /// <summary>Between two groups of quests.</summary>
    public static Label Title(string text) => new() { Text = text, TextSize = 38, Color = Theme.Ink, Size = (TallCard.Inside, 50) };

    /// <summary>Where a group has none.</summary>
    public static Panel Nothing(string text) => new()
    {
        Picture = "ui/panel-blue", Size = (TallCard.Inside, 130),
        Children = [new Paragraph(text) { Size = (TallCard.Inside - 80, 110) }],
    };
}
