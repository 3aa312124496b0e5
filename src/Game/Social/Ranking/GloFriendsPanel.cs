using Quillet.Service;
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>Who gained most in this week, how long it lasts, what it will bring, and who was best in the last one.</summary>
public sealed class GloFriendsPanel : Node
{
    private const float Head = 222;

    private readonly Row previewItems = new() { Spacing = 4, Size = (372, 140), X = -2 };
    private readonly Label LastTime = new("Left")
    {
        TextSize = Theme.Small + 2, Color = Theme.Ink, Align = Align.Left, Anchor = TopLeft, Pivot = (0, 0.5f), Position = (54, -182),
    };
    private readonly Row whoFills = new()
    {
        Anchor = Top, Position = (22, -182), Spacing = 6, FitWidth = true, Height = 40, Active = false,
        Children = [
            new Panel { Picture = "ui/icon-robot", Size = (30, 30) },
            new Label { Text = "played by the computer", TextSize = Theme.Small - 4, Color = Theme.SoftInk },
        ],
    };
    /// <summary>What only an answer tells.</summary>
    private readonly Node known = new("Known") { Anchor = Fill, Active = false };
    private readonly Paragraph Loading = new("One moment ...") { Anchor = Center };
    private readonly RankTable table;
    private List<GloInfoCardModel?> tempInfoList = [];
    private ScoreRankDataList? reply;
    private DateTimeOffset end;

    public GloFriendsPanel() : base("World")
    {
        table = new(static pinned => new RankGloInfoCard { IsPinned = pinned }, Bind) { Size = (0, -Head), Y = -Head / 2 };
        known.Add(new Panel
        {
            Picture = "ui/row", Color = "#ebe3ff", Anchor = Top, Size = (TallCard.InnerWidth, 144), Y = -76,
            Children = [
                new Label { Text = "Last\nweek", TextSize = Theme.Small + 2, Color = "#5a2fa8", Align = Align.Left, Anchor = Left, Pivot = (0, 0.5f), X = 22 },
                previewItems,
                new Button
                {
                    Name = "LastWeek", Picture = Theme.Purple.Round, Icon = "ui/forward", IconSize = 34, Size = (76, 76),
                    Anchor = Right, X = -48, Click = ClickMoreInfo,
                },
            ],
        });
        known.Add(new Panel { Picture = "ui/icon-hourglass", Size = (40, 40), Anchor = TopLeft, Position = (28, -182) });
        known.Add(LastTime);
        known.Add(whoFills);
        known.Add(new Button
        {
            Name = "Rewards", Picture = Theme.Coral.Small, Icon = "ui/icon-gift", IconSize = 40, Size = (104, 62),
            Anchor = TopRight, Position = (-58, -182), Click = ClickPreViewRewards,
        });
        Add(known);
        Add(table);
        Add(Loading);
        // Who signs in here has another name in it, and can share their place.
        EventDispatcher.AddEventListener(GlobalEvents.FaceBookLoginedSuccessful, AskForList);
        AskForList();
    }

    /// <summary>What the player has won a moment ago counts too.</summary>
    private void AskForList() => Data.RankData.UpLoadInfos(false, () => Data.RankData.RequestRanking(GetListCallBack));

    private void GetListCallBack(ScoreRankDataList? list)
    {
        if (!this.Exists()) return;
        if (list is null)
        {
            Loading.Text = "The ranking can't be reached now.";
            Toast.instance?.ShowMessage("No connection.\nPlease try again later.", 3, fontSize: 38);
            return;
        }
        var isFirst = reply is null;
        (reply, tempInfoList, known.Active, Loading.Active) = (list, list.gloInfoList!, true, false);
        whoFills.Active = tempInfoList.Exists(static row => row!.isComputer);
        table.Show(tempInfoList.Count, tempInfoList.FindIndex(static row => Data.RankData.IsSelf(row!)));
        previewItems.DestroyChildrenNow();
        for (var i = 0; i < Math.Min(RankRow.Medals.Length, list.lastWeekgloInfoList!.Count); i++)
            previewItems.Add(new PreviewItem(list.lastWeekgloInfoList[i]!, i + 1));
        end = Stage.Clock.UtcNow.AddSeconds(RankData.WeekSeconds - (list.time - list.refersTime));
        if (isFirst) AddComponent(new CountDown(() => (int)Math.Max(0, Math.Ceiling((end - Stage.Clock.UtcNow).TotalSeconds)), Count));
    }

    /// <summary>A week can end before the player's eyes.</summary>
    private void Count(int left)
    {
        LastTime.Text = $"{new CountDownTime(left)}";
        if (left == 0) AskForList();
    }

    /// <summary>Behind the last place in the list stands the player, wherever that is.</summary>
    private void Bind(int index, RankRow row) =>
        ((RankGloInfoCard)row).Init(tempInfoList[index]!, index == table.PlayerIndex ? reply!.myRanking : index + 1);

    private void ClickMoreInfo()
    {
        if (reply is not null) DialogController.instance?.Open(new PreViewPanel(reply));
    }

    private static void ClickPreViewRewards() => DialogController.instance?.Open(new PreViewRewardPanel());
}
