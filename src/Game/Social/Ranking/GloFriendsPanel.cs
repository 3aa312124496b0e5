using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Shows this week's ranking, the time left, the rewards, and the best players of last week.</summary>
public sealed class GloFriendsPanel : Node
{
    private const float HeaderHeight = 222;

    private readonly LastWeekPanel lastWeek = new() { Anchor = Top, Y = -76 };
    private readonly Label timeLeftLabel = new("Left")
    {
        TextSize = Theme.Small + 2, Color = Theme.Ink, Align = Align.Left, Anchor = TopLeft, Pivot = (0, 0.5f), Position = (54, -182),
    };
    private readonly Row computerHint = new()
    {
        Anchor = Top, Position = (22, -182), Spacing = 6, FitWidth = true, Height = 40, Active = false,
        Children = [
            new Panel { Picture = "ui/icon-robot", Size = (30, 30) },
            new Label { Text = "played by the computer", TextSize = Theme.Small - 4, Color = Theme.SoftInk },
        ],
    };

    /// <summary>The area above the list. Hidden until the ranking has been loaded.</summary>
    private readonly Node header = new("Known") { Anchor = Fill, Active = false };

    private readonly Paragraph loadingText = new("One moment ...") { Anchor = Center };
    private readonly RankTable table;
    private GloInfoCardModel[] rows = [];

    /// <summary>This week's ranking, or null until it has been loaded.</summary>
    private ScoreRankDataList? ranking;

    /// <summary>When this week's ranking ends.</summary>
    private DateTimeOffset endTime;

    public GloFriendsPanel() : base("World")
    {
        table = new(static pinned => new RankGloInfoCard { IsPinned = pinned }, Bind) { Size = (0, -HeaderHeight), Y = -HeaderHeight / 2 };
        header.Add(lastWeek);
        header.Add(new Panel { Picture = "ui/icon-hourglass", Size = (40, 40), Anchor = TopLeft, Position = (28, -182) });
        header.Add(timeLeftLabel);
        header.Add(computerHint);
        header.Add(new Button
        {
            Name = "Rewards", Picture = Theme.Coral.Small, Icon = "ui/icon-gift", IconSize = 40, Size = (104, 62),
            Anchor = TopRight, Position = (-58, -182), Click = OpenRewards,
        });
        Add(header);
        Add(table);
        Add(loadingText);
        // After signing in, the list shows the player's new name, and a button to share their rank.
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, RequestRanking);
        RequestRanking();
    }

    /// <summary>Requests the ranking. The player's latest points are uploaded first, so that the ranking includes them.</summary>
    private void RequestRanking() => Data.RankData.UpLoadInfos(forceUpload: false, () => Data.RankData.RequestRanking(ShowRanking));

    private void ShowRanking(ScoreRankDataList? list)
    {
        if (!this.Exists()) return;
        if (list is null)
        {
            loadingText.Text = "The ranking can't be reached now.";
            Toast.Instance?.ShowMessage("No connection.\nPlease try again later.", 3, fontSize: 38);
            return;
        }
        var isFirst = ranking is null;
        ranking = list;
        rows = [.. list.gloInfoList!.OfType<GloInfoCardModel>()];
        header.Active = true;
        loadingText.Active = false;
        computerHint.Active = Array.Exists(rows, static row => row.isComputer);
        table.Show(rows.Length, playerIndex: Array.FindIndex(rows, Data.RankData.IsSelf));
        lastWeek.Show(list);
        var elapsedSeconds = list.time - list.refersTime;
        endTime = Stage.Clock.UtcNow.AddSeconds(RankData.WeekSeconds - elapsedSeconds);
        if (isFirst) AddComponent(new CountDown(GetSecondsLeft, UpdateTimeLeft));
    }

    private int GetSecondsLeft() => (int)Math.Max(0, Math.Ceiling((endTime - Stage.Clock.UtcNow).TotalSeconds));

    /// <summary>Shows the time left. If the week ends while the panel is open, requests the new ranking.</summary>
    private void UpdateTimeLeft(int secondsLeft)
    {
        timeLeftLabel.Text = $"{new CountDownTime(secondsLeft)}";
        if (secondsLeft == 0) RequestRanking();
    }

    /// <summary>
    /// Fills a row of the list. Ranks can be missing between the top players and the player's own row, so the player's rank comes from the service
    /// and not from the index.
    /// </summary>
    private void Bind(int index, RankRow row)
    {
        var rank = index == table.PlayerIndex ? ranking!.myRanking : index + 1;
        ((RankGloInfoCard)row).Init(rows[index], rank);
    }

    private static void OpenRewards() => DialogController.Instance?.Open(new PreViewRewardPanel());
}
