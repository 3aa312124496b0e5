using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>The win dialog after a tournament level. It also shows the player's new stars, and how the player's rank changes.</summary>
public sealed class NewWeekRankWinDialog : NewWinDialog
{
    private const int MaxFlyingStars = 8;
    private const float StartDelay = 0.2f, RankChangeDuration = 0.5f, EndDelay = 0.4f;

    private readonly WeekRankStarComp starCounter = WeekRankStarComp.Create();
    private readonly Panel starTarget = new("Aim") { Size = (92, 92), Anchor = Left, X = 66 };
    private readonly Label totalLabel = new("Total") { TextSize = 48, Align = Align.Left, Anchor = Left, X = 122 };
    private readonly Label rankLabel = new("Rank") { TextSize = 48 };
    private readonly Button tournamentButton;

    /// <summary>The number of stars that the player has earned in the level.</summary>
    private int levelStars;

    // The player's stars and rank in the tournament before the level was won.
    private int previousStars, previousRank;
    private bool isRankUpdated;

    private NewWeekRankWinDialog() => tournamentButton = new()
    {
        Name = "Tournament", Size = (Card.InnerWidth + 40, 168), Click = OpenRanking,
        Children = [
            starTarget, totalLabel,
            new Column
            {
                FitWidth = true, FitHeight = true, Spacing = -2, Anchor = Right, X = -104,
                Children = [rankLabel, TournamentClock.Create(Theme.Small, "#ffffffc8")],
            },
        ],
    };

    private static WeekendRankData TournamentState => Data.WeekendRankData;
    private static WeekendRankManager Tournament => AppFacade.Instance.GetWeekendRankManager;

    protected override Node[] ExtraContent => [tournamentButton];

    public static new Node Create() => Create(new NewWeekRankWinDialog());

    protected override void OnCreate()
    {
        base.OnCreate();
        EventDispatcher.AddEventListener(GlobalEvents.WeekendRankStateChanged, UpdateRankText);
    }

    protected override Node[] CreateView()
    {
        var view = base.CreateView();
        starCounter.Node.Anchor = TopLeft;
        starCounter.Node.Position = (96, -66);
        m_rubyCanvasGroup.Add(starCounter.Node);
        return view;
    }

    public override void AddPendingCoins()
    {
        base.AddPendingCoins();
        var board = (WeekRankGame)LevelMaster.Instance.gamePtr;
        levelStars = board.starComp.WonStars;
        (previousStars, previousRank) = board.StandingBeforeWin;
    }

    protected override void ShowInitialState()
    {
        base.ShowInitialState();
        var appearance = TournamentAppearance.Current;
        tournamentButton.Active = isLastLevel && TournamentState.IsDuringRank.Value;
        tournamentButton.Picture = appearance.GetPodiumPicture(isFirst: true);
        starTarget.Picture = appearance.Star;
        starCounter.starTrans.Picture = appearance.Star;
        starCounter.Node.Active = tournamentButton.Active;
        starCounter.Node.Alpha = 1;
        starCounter.Show(levelStars);
        totalLabel.SetNumber(previousStars, "N0");
        isRankUpdated = false;
        ShowRank(previousRank);
    }

    private void OpenRanking()
    {
        Tournament.OnClickEnterBtn();
        ReportDataManager.WeekRankBtnClick("win");
    }

    // ---- the stars ----

    protected override IEnumerator<Wait> CelebrateMore()
    {
        if (!tournamentButton.Active) yield break;
        yield return Pause(StartDelay);
        var flyingStars = Math.Min(levelStars, MaxFlyingStars);
        var countTime = WeekRankParam.GetStarFlyInterBaseTime * flyingStars;
        starCounter.PlayEndAni(countTime);
        // The displayed total begins to grow when the first star arrives.
        AddSkippable(totalLabel.TweenValue(previousStars, previousStars + levelStars, Math.Max(countTime, 0.01f), ShowTotal)
            .Ease(Ease.Linear).Delay(WeekRankParam.GetStarFlyTime));
        for (var i = 0; i < flyingStars; i++)
        {
            SendStar();
            yield return Pause(WeekRankParam.GetStarFlyInterBaseTime);
        }
        yield return Pause(WeekRankParam.GetStarFlyTime);
        // All stars have left the level's counter, so the counter fades out.
        AddSkippable(starCounter.Node.FadeTo(0, EndDelay));
        yield return Wait.For(AnimateRank());

        void ShowTotal(float value) => totalLabel.SetNumber((int)MathF.Round(value), "N0");
    }

    private void SendStar()
    {
        if (IsSkipping) return;
        FlyingStar.Launch(
            Node, starCounter.starTrans.WorldPosition, starTarget.WorldPosition,
            WeekRankParam.GetStarFlyTime, WeekRankParam.GetStarStartScale, WeekRankParam.GetStarEndScale);
        Sound.Instance?.Play(Sound.Others.GetCoin, 1);
    }

    // ---- the rank ----

    private IEnumerator<Wait> AnimateRank()
    {
        // The service may not have responded yet, so the new rank is calculated from the last known ranking.
        Tournament.UpdateOwnRank();
        var newRank = Tournament.GetLocalRankIndex();
        if (newRank != previousRank && previousRank > 0)
            yield return WaitSkippable(rankLabel.TweenValue(previousRank, newRank, RankChangeDuration, value => ShowRank((int)MathF.Round(value))));
        ShowRank(newRank);
        isRankUpdated = true;
        if (newRank < previousRank && !IsSkipping) Sound.Instance?.Play(Sound.Others.Getmedal, 1);
        AddSkippable(rankLabel.PunchScale((0.4f, 0.4f), 0.4f, 2));
        yield return Pause(EndDelay);
    }

    /// <summary>
    /// Updates the displayed rank if the service responds after the animation. In the player's first tournament level, the rank isn't known before this
    /// response.
    /// </summary>
    private void UpdateRankText()
    {
        if (isRankUpdated && TournamentState.IsDuringRank.Value) ShowRank(Tournament.GetLocalRankIndex());
    }

    private void ShowRank(int rank) => rankLabel.Text = rank > 0 ? $"#{rank}" : "-";

    // ---- the tutorial ----

    protected override void OnCelebrated()
    {
        if (!tournamentButton.Active) return;
        if (!TournamentState.WinDlgEnterGuideShown.Value) ShowRankingTutorial();
        else AppFacade.Instance.PushNotificationManager.OrNull()?.CompleteTourment();
    }

    /// <summary>Points at the button that opens the tournament's ranking. Shown only once on each computer.</summary>
    private void ShowRankingTutorial()
    {
        TournamentState.WinDlgEnterGuideShown.Value = true;
        ShowTutorial(tournamentButton, "Tap here to see who is ahead.");
    }
}
