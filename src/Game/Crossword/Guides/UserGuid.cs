namespace Quillet.Game;

/// <summary>Shows lessons: short tutorials during a level, one at a time.</summary>
public sealed class UserGuid : Component
{
    public enum GuideType
    {
        None, FirstWord, SecondWord, ShuffleAndHint, ChallengeWord, Bonus, BonusBan, DailyWord, DailyMore, GuideSpecificHint, HalfHint,
        MultiHint, CatchButterfly, CatchButterfly2, ButterflyLevelTarget, ReduceMoves, RemoveAds, WeekRankGetStar, DisableWordGuide,
        GPCollectPig, GPCollectGoldPig, GPResetProgress, GPGoldPigWord, Default,
    }

    /// <summary>Describes a type of lesson: how it is created, and whether it darkens the scene and locks the wheel.</summary>
    private sealed record Template(Func<NoviceGuide> Create)
    {
        public bool DarkensScene { get; init; } = true;
        public bool LocksWheel { get; init; } = true;
    }

    /// <summary>The lessons that can be shown. Types that are missing here are ignored.</summary>
    private static readonly IReadOnlyDictionary<GuideType, Template> Templates = new Dictionary<GuideType, Template>
    {
        [GuideType.FirstWord] = new(static () => new WordSliceGuide { isFirstDes = true }) { LocksWheel = false },
        [GuideType.SecondWord] = new(static () => new WordSliceGuide()) { LocksWheel = false },
        [GuideType.DailyWord] = new(static () => new WordSliceGuide { isFirstDes = true, AnyWord = true }) { LocksWheel = false },
        [GuideType.DailyMore] = new(static () => new DailyMoreGuide()),
        [GuideType.ShuffleAndHint] = new(static () => new ShuffleHintButton()),
        [GuideType.ChallengeWord] = new(static () => new ChallengeGuid()),
        [GuideType.Bonus] = new(static () => new BonusGuide()),
        [GuideType.GuideSpecificHint] = new(static () => new GuideSpecificHint()),
        [GuideType.HalfHint] = new(static () => new HalfHint()),
        [GuideType.MultiHint] = new(static () => new MultiHintGuid()) { DarkensScene = false, LocksWheel = false },
        [GuideType.ButterflyLevelTarget] = new(static () => new ButterflyTargetGuide()),
        [GuideType.CatchButterfly] = new(static () => new CatchButterflyGuide()),
        [GuideType.CatchButterfly2] =
            new(static () => new WordSliceGuide { isFirstDes = true, Text = "Catch a butterfly: spell {0}" }) { LocksWheel = false },
        [GuideType.ReduceMoves] = new(static () => new ReduceMovesGuide()),
        [GuideType.RemoveAds] = new(static () => new RemoveAdsGuide()),
        [GuideType.WeekRankGetStar] = new(static () => new WeekRankGetStarGuide()),
        [GuideType.DisableWordGuide] = new(static () => new DisableWordGuide()),
        [GuideType.GPCollectPig] = new(static () => new GPCollectPigGuide()),
        [GuideType.GPCollectGoldPig] = new(static () => new GPCollectGoldPigGuide()),
        [GuideType.GPResetProgress] = new(static () => new GPResetProgressGuide()),
        [GuideType.GPGoldPigWord] = new(static () => new WordSliceGuide()) { LocksWheel = false },
    };

    private GuideType currentType, previousType;
    private NoviceGuide? lesson;

    /// <summary>Darkens the scene during a lesson.</summary>
    public required Spotlight maskImage { get; init; }

    /// <summary>The display of the player's coins. Some lessons point at it.</summary>
    public required Node rubyBalanceTrans { get; init; }

    /// <summary>The lesson that is currently shown.</summary>
    public GuideType GuideTypeStatus => currentType;

    private static BaseGame Game => LevelMaster.Instance.gamePtr;
    private Spotlight Spotlight => maskImage;

    /// <summary>Creates the layer for lessons, which covers the whole scene.</summary>
    public static UserGuid Create(Node balance)
    {
        var spotlight = new Spotlight();
        var lessons = new UserGuid { maskImage = spotlight, rubyBalanceTrans = balance };
        _ = new Node("UserGuide") { Anchor = Anchor.Fill, Children = [spotlight], Components = [lessons] };
        return lessons;
    }

    /// <summary>Called at the start of each level. Closes the lesson of the previous level, if it is still open.</summary>
    public void SetUserGuidElements()
    {
        lesson.OrNull()?.Node.DestroyNow();
        lesson = null;
        currentType = GuideType.None;
        previousType = GuideType.None;
        Game.Parts.Wheel.SetFixedAnswer("");
        HideMask();
    }

    /// <summary>Whether a lesson can be shown now.</summary>
    public bool CanInitUserGuide(GuideType type)
    {
        if (CUtils.IsHalloweenGame()) return false;
        if (type is GuideType.None or GuideType.BonusBan or GuideType.Default) return true;
        return Templates.ContainsKey(type) && PlayMode.Current.CanTeach(type, previousType, Game);
    }

    /// <summary>Closes the current lesson and shows another one. <see cref="GuideType.None"/> only closes the current lesson.</summary>
    public void InitUserGuide(GuideType type)
    {
        if (!CanInitUserGuide(type)) return;
        CloseLesson();
        if (Templates.TryGetValue(type, out var template)) Show(type, template);
        else
        {
            Spotlight.Hide();
            if (type == GuideType.None && !Game.IsBusy) Game.Parts.Wheel.lineDrawer.canControl = true;
        }
        StaticUI.Instance.isUserGuideShowing = Spotlight.IsOn;
    }

    /// <summary>Whether the wheel must stay locked because of the current lesson.</summary>
    public bool needForbiddenDrawline() => currentType == GuideType.ReduceMoves;

    /// <summary>Removes the dark layer although the lesson continues.</summary>
    public void HideMask()
    {
        Spotlight.Hide();
        StaticUI.Instance.isUserGuideShowing = false;
    }

    /// <summary>Closes the lesson as soon as the level has ended.</summary>
    protected override void OnUpdate()
    {
        if (lesson.Exists() && Game.IsGameFinish()) InitUserGuide(GuideType.None);
    }

    /// <summary>The scene may be closed during a lesson, so the lesson is marked as closed here too.</summary>
    protected override void OnDestroy() => StaticUI.Instance.OrNull()?.isUserGuideShowing = false;

    private void Show(GuideType type, Template template)
    {
        currentType = type;
        if (template.DarkensScene) Spotlight.Show();
        if (template.LocksWheel) Game.Parts.Wheel.lineDrawer.canControl = false;
        lesson = template.Create();
        Node.Add(new Node($"{type}") { Anchor = Anchor.Fill, Components = [lesson] });
        lesson.StartGuid();
    }

    private void CloseLesson()
    {
        if (!lesson.Exists()) return;
        var closingLesson = lesson;
        previousType = currentType;
        currentType = GuideType.None;
        lesson = null;
        closingLesson.CloseBaseBoard();
        closingLesson.Node.DestroyNow();
    }
}
