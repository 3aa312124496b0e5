namespace Quillet.Game;

/// <summary>Shows the lessons of the play screens, one at a time.</summary>
public sealed class UserGuid : Component
{
    public enum GuideType
    {
        None, FirstWord, SecondWord, ShuffleAndHint, ChallengeWord, Bonus, BonusBan, DailyWord, DailyMore, GuideSpecificHint, HalfHint,
        MultiHint, CatchButterfly, CatchButterfly2, ButterflyLevelTarget, ReduceMoves, RemoveAds, WeekRankGetStar, DisableWordGuide,
        GPCollectPig, GPCollectGoldPig, GPResetProgress, GPGoldPigWord, Default,
    }

    /// <summary>The lessons in the order in which a new player meets them.</summary>
    public const int GuideFirstLevel = 0, GuideShuffleAndHint = 2, GuideRemoveAds = 3, GuideChallengeWord = 4, GuideBonus = 5, GuideNewSubworld = 6,
        GuideBonusBan = 7;

    /// <summary>How a kind of lesson is made and what it does to the screen.</summary>
    private sealed record Template(Func<NoviceGuide> Make)
    {
        public bool Dims { get; init; } = true;
        public bool StopsSwiping { get; init; } = true;
    }

    /// <summary>A lesson that isn't here can't start.</summary>
    private static readonly IReadOnlyDictionary<GuideType, Template> templates = new Dictionary<GuideType, Template>
    {
        [GuideType.FirstWord] = new(static () => new WordSliceGuide { isFirstDes = true }) { StopsSwiping = false },
        [GuideType.SecondWord] = new(static () => new WordSliceGuide()) { StopsSwiping = false },
        [GuideType.DailyWord] = new(static () => new WordSliceGuide { isFirstDes = true, AnyWord = true }) { StopsSwiping = false },
        [GuideType.DailyMore] = new(static () => new DailyMoreGuide()),
        [GuideType.ShuffleAndHint] = new(static () => new ShuffleHintButton()),
        [GuideType.ChallengeWord] = new(static () => new ChallengeGuid()),
        [GuideType.Bonus] = new(static () => new BonusGuide()),
        [GuideType.GuideSpecificHint] = new(static () => new GuideSpecificHint()),
        [GuideType.HalfHint] = new(static () => new HalfHint()),
        [GuideType.MultiHint] = new(static () => new MultiHintGuid()) { Dims = false, StopsSwiping = false },
        [GuideType.ButterflyLevelTarget] = new(static () => new ButterflyTargetGuide()),
        [GuideType.CatchButterfly] = new(static () => new CatchButterflyGuide()),
        [GuideType.CatchButterfly2] =
            new(static () => new WordSliceGuide { isFirstDes = true, Text = "Catch a butterfly: spell {0}" }) { StopsSwiping = false },
        [GuideType.ReduceMoves] = new(static () => new ReduceMovesGuide()),
        [GuideType.RemoveAds] = new(static () => new RemoveAdsGuide()),
        [GuideType.WeekRankGetStar] = new(static () => new WeekRankGetStarGuide()),
        [GuideType.DisableWordGuide] = new(static () => new DisableWordGuide()),
        [GuideType.GPCollectPig] = new(static () => new GPCollectPigGuide()),
        [GuideType.GPCollectGoldPig] = new(static () => new GPCollectGoldPigGuide()),
        [GuideType.GPResetProgress] = new(static () => new GPResetProgressGuide()),
        [GuideType.GPGoldPigWord] = new(static () => new WordSliceGuide()) { StopsSwiping = false },
    };

    private GuideType guideTypeStatus, lastTypeStatus;
    private NoviceGuide? guide;

    /// <summary>What lies over the screen while a lesson is on.</summary>
    public required Spotlight maskImage { get; init; }
    /// <summary>The player's coins.</summary>
    public required Node rubyBalanceTrans { get; init; }

    /// <summary>The lesson that is shown.</summary>
    public GuideType GuideTypeStatus => guideTypeStatus;
    public List<Word> wordList { get; private set; } = [];
    public IReadOnlyList<string> currentLevelAnswerList { get; private set; } = [];

    private static BaseGame Game => LevelMaster.instance.gamePtr;

    /// <summary>Covers the whole screen, above all that it teaches.</summary>
    public static UserGuid Create(Node balance)
    {
        var mask = new Spotlight();
        var guid = new UserGuid { maskImage = mask, rubyBalanceTrans = balance };
        _ = new Node("UserGuide") { Anchor = Anchor.Fill, Children = [mask], Components = [guid] };
        return guid;
    }

    /// <summary>Told at each level's start what there is to teach with. No lesson lasts from one level to the next.</summary>
    public void SetUserGuidElements(List<Word> wordList, IReadOnlyList<string> currentLevelAnswerList)
    {
        (this.wordList, this.currentLevelAnswerList) = (wordList, currentLevelAnswerList);
        guide.OrNull()?.Node.DestroyNow();
        (lastTypeStatus, guideTypeStatus, guide) = (GuideType.None, GuideType.None, null);
        Game._pan.SetFixedAnswer("");
        HideMask();
    }

    /// <summary>Whether that lesson may be given now, and everything that it needs is there.</summary>
    public bool CanInitUserGuide(GuideType type)
    {
        if (CUtils.IsHalloweenGame()) return false;
        if (type is GuideType.None or GuideType.BonusBan or GuideType.Default) return true;
        return templates.ContainsKey(type) && PlayMode.Current.CanTeach(type, lastTypeStatus, Game);
    }

    /// <summary>Shows a lesson in place of the present one; <see cref="GuideType.None"/> only closes that.</summary>
    public void InitUserGuide(GuideType type)
    {
        if (!CanInitUserGuide(type)) return;
        CloseGuide();
        if (templates.TryGetValue(type, out var template)) Show(type, template);
        else
        {
            maskImage.Hide();
            if (type == GuideType.None && !Game.IsBusy) Game._pan.lineDrawer.canControl = true;
        }
        StaticUI.Instance.isUserGuideShowing = maskImage.IsOn;
    }

    /// <summary>Nothing is to be swiped while the player reads about the moves.</summary>
    public bool needForbiddenDrawline() => guideTypeStatus == GuideType.ReduceMoves;

    /// <summary>A lesson goes on in the light.</summary>
    public void HideMask()
    {
        maskImage.Hide();
        StaticUI.Instance.isUserGuideShowing = false;
    }

    // After the last word there is nothing more to teach.
    protected override void OnUpdate()
    {
        if (guide.Exists() && Game.IsGameFinish()) InitUserGuide(GuideType.None);
    }

    // The scene can go in the middle of a lesson.
    protected override void OnDestroy() => StaticUI.Instance.OrNull()?.isUserGuideShowing = false;

    private void Show(GuideType type, Template template)
    {
        guideTypeStatus = type;
        if (template.Dims) maskImage.Show();
        if (template.StopsSwiping) Game._pan.lineDrawer.canControl = false;
        guide = AddGuideObject($"{type}", template.Make());
        guide.StartGuid();
    }

    private NoviceGuide AddGuideObject(string name, NoviceGuide guide)
    {
        Node.Add(new Node(name) { Anchor = Anchor.Fill, Components = [guide] });
        return guide;
    }

    private void CloseGuide()
    {
        if (!guide.Exists()) return;
        var closing = guide;
        (lastTypeStatus, guideTypeStatus, guide) = (guideTypeStatus, GuideType.None, null);
        closing.CloseBaseBoard();
        closing.Node.DestroyNow();
    }
}
