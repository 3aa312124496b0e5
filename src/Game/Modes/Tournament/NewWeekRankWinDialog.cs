using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The party after a level of the tournament. Its stars fly to all the others, and may bring the player forward.</summary>
public sealed class NewWeekRankWinDialog : NewWinDialog
{
    private const int MostStars = 8;
    private const float Before = 0.2f, Climb = 0.5f, Rest = 0.4f;

    private readonly WeekRankStarComp starComp = WeekRankStarComp.Create();
    private readonly Panel aim = new("Aim") { Size = (92, 92), Anchor = Left, X = 66 };
    private readonly Label total = new("Total") { TextSize = 48, Align = Align.Left, Anchor = Left, X = 122 };
    private readonly Label rank = new("Rank") { TextSize = 48 };
    private readonly Button plate;

    private int star, before, rankBefore;
    private bool hasMovedUp;
    private Node? guide;

    private NewWeekRankWinDialog() => plate = new()
    {
        Name = "Tournament", Size = (Card.InnerWidth + 40, 168), Click = ClickWeekRank,
        Children = [
            aim, total,
            new Column
            {
                FitWidth = true, FitHeight = true, Spacing = -2, Anchor = Right, X = -104,
                Children = [rank, TournamentClock.Create(Theme.Small, "#ffffffc8")],
            },
        ],
    };

    private static WeekendRankData Tournament => Data.WeekendRankData;
    private static WeekendRankManager Manager => AppFacade.Instance.GetWeekendRankManager;

    protected override Node[] ExtraContent => [plate];

    public static new Node Create() => Create(new NewWeekRankWinDialog());

    public override void AddPendingCoins()
    {
        base.AddPendingCoins();
        var board = (WeekRankGame)LevelMaster.instance.gamePtr;
        (star, (before, rankBefore)) = (board.starComp.WonStars, board.StandingBeforeWin);
    }

    /// <summary>To the table.</summary>
    public void ClickWeekRank()
    {
        Manager.OnClickEnterBtn();
        ReportDataManager.WeekRankBtnClick("win");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, UpdateRankText);
    }

    /// <summary>The service may need longer than the stars, which counts in the first level of all.</summary>
    private void UpdateRankText()
    {
        if (hasMovedUp && Tournament.IsDuringRank.Value) ShowRank(Manager.GetLocalRankIndex());
    }

    protected override Node[] CreateView()
    {
        var view = base.CreateView();
        (starComp.Node.Anchor, starComp.Node.Position) = (TopLeft, (96, -66));
        m_rubyCanvasGroup.Add(starComp.Node);
        return view;
    }

    protected override void ShowInitialState()
    {
        base.ShowInitialState();
        var look = TournamentAppearance.Current;
        (plate.Active, plate.Picture, aim.Picture) = (isLastLevel && Tournament.IsDuringRank.Value, look.GetPodiumPicture(first: true), look.Star);
        starComp.starTrans.Picture = look.Star;
        (starComp.Node.Active, starComp.Node.Alpha) = (plate.Active, 1);
        starComp.Show(star);
        total.SetNumber(before, "N0");
        hasMovedUp = false;
        ShowRank(rankBefore);
    }

    protected override IEnumerator<Wait> CelebrateMore()
    {
        if (!plate.Active) yield break;
        yield return Pause(Before);
        var flying = Math.Min(star, MostStars);
        var (first, time) = (WeekRankParam.GetStarFlyTime, WeekRankParam.GetStarFlyInterBaseTime * flying);
        starComp.PlayEndAni(time);
        Play(total.TweenValue(before, before + star, Math.Max(time, 0.01f), value => total.SetNumber((int)MathF.Round(value), "N0"))
            .Ease(Ease.Linear).Delay(first));
        for (var i = 0; i < flying; i++)
        {
            Fly();
            yield return Pause(WeekRankParam.GetStarFlyInterBaseTime);
        }
        yield return Pause(first);
        // None are left there.
        Play(starComp.Node.FadeTo(0, Rest));
        yield return Wait.For(MoveUp());
    }

    private void Fly()
    {
        if (IsSkipping) return;
        WeekRankStarComp.LaunchStar(Node, starComp.starTrans.WorldPosition, aim.WorldPosition, WeekRankParam.GetStarFlyTime,
            WeekRankParam.GetStarStartScale, WeekRankParam.GetStarEndScale);
        Sound.instance?.Play(Sound.Others.GetCoin, 1);
    }

    private IEnumerator<Wait> MoveUp()
    {
        // Without an answer of the service it is counted here.
        Manager.GetLocalRankList();
        var now = Manager.GetLocalRankIndex();
        if (now != rankBefore && rankBefore > 0)
            yield return PlayAndWait(rank.TweenValue(rankBefore, now, Climb, value => ShowRank((int)MathF.Round(value))));
        ShowRank(now);
        hasMovedUp = true;
        if (now < rankBefore && !IsSkipping) Sound.instance?.Play(Sound.Others.Getmedal, 1);
        Play(rank.PunchScale((0.4f, 0.4f), 0.4f, 2));
        yield return Pause(Rest);
    }

    protected override void OnCelebrated()
    {
        if (!plate.Active) return;
        if (!Tournament.WinDlgEnterGuideShown.Value) ShowWayToTable();
        else AppFacade.Instance.PushNotificationManager.OrNull()?.CompleteTourment();
    }

    /// <summary>Once.</summary>
    private void ShowWayToTable()
    {
        Tournament.WinDlgEnterGuideShown.Value = true;
        var (board, hand) = (new GuideBoard("Tap here to see who is ahead.", confirms: false), new GuideHand());
        var dark = new Mask
        {
            Hole = true, Target = plate, Picture = plate.Picture!, Anchor = Fill,
            Children = [new Panel { Anchor = Fill, Color = Theme.Dimmer }],
        };
        guide = Node.Add(new Node("Guide") { Anchor = Fill, TouchThrough = true, Children = [dark, board, hand] });
        board.PointAt(plate, below: false);
        board.Get<Animator>()!.Play("show");
        hand.TapOn(plate);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Stage.Input.WasPointerPressed) guide?.Destroy();
    }

    private void ShowRank(int place) => rank.Text = place > 0 ? $"#{place}" : "-";
}
