namespace Quillet.Game;

/// <summary>Shows the short tutorials that can appear during a level, one at a time.</summary>
public sealed class UserGuid : Component
{
    public enum GuideType
    {
        None, FirstWord, SecondWord, ShuffleAndHint, ChallengeWord, Bonus, BonusBan, DailyWord, DailyMore, GuideSpecificHint, HalfHint,
        MultiHint, CatchButterfly, CatchButterfly2, ButterflyLevelTarget, ReduceMoves, RemoveAds, WeekRankGetStar, DisableWordGuide,
        GPCollectPig, GPCollectGoldPig, GPResetProgress, GPGoldPigWord, Default,
    }

    /// <summary>Describes a type of tutorial: how it is created, and whether it darkens the scene and locks the wheel.</summary>
    private sealed record Template(Func<NoviceGuide> Create)
    {
        public bool DarkensScene { get; init; } = true;
        public bool LocksWheel { get; init; } = true;
    }

    /// <summary>The tutorials that can be shown. Types that are missing here are ignored.</summary>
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
    private NoviceGuide? tutorial;

    /// <summary>Darkens the scene during a tutorial.</summary>
    public required Spotlight maskImage { get; init; }

    /// <summary>The display of the player's coins. Some tutorials point at it.</summary>
    public required Node rubyBalanceTrans { get; init; }

    /// <summary>The tutorial that is currently shown.</summary>
    public GuideType GuideTypeStatus => currentType;

    private static BaseGame Game => LevelMaster.Instance.gamePtr;
    private Spotlight Spotlight => maskImage;

    /// <summary>Creates the layer for tutorials, which covers the whole scene.</summary>
    public static UserGuid Create(Node balance)
    {
        var spotlight = new Spotlight();
        var tutorials = new UserGuid { maskImage = spotlight, rubyBalanceTrans = balance };
        _ = new Node("UserGuide") { Anchor = Anchor.Fill, Children = [spotlight], Components = [tutorials] };
        return tutorials;
    }

    /// <summary>Called at the start of each level. Closes the tutorial of the previous level, if it is still open.</summary>
    public void SetUserGuidElements()
    {
        tutorial.OrNull()?.Node.DestroyNow();
        tutorial = null;
        currentType = GuideType.None;
        previousType = GuideType.None;
        Game.Parts.Wheel.SetFixedAnswer("");
        HideMask();
    }

    /// <summary>Whether a tutorial can be shown now.</summary>
    public bool CanInitUserGuide(GuideType type)
    {
        if (CUtils.IsHalloweenGame()) return false;
        if (type is GuideType.None or GuideType.BonusBan or GuideType.Default) return true;
        return Templates.ContainsKey(type) && PlayMode.Current.CanTeach(type, previousType, Game);
    }

    /// <summary>Closes the current tutorial and shows another one. <see cref="GuideType.None"/> only closes the current tutorial.</summary>
    public void InitUserGuide(GuideType type)
    {
        if (!CanInitUserGuide(type)) return;
        CloseTutorial();
        if (Templates.TryGetValue(type, out var template)) Show(type, template);
        else
        {
            Spotlight.Hide();
            if (type == GuideType.None && !Game.IsBusy) Game.Parts.Wheel.lineDrawer.canControl = true;
        }
        StaticUI.Instance.isUserGuideShowing = Spotlight.IsOn;
    }

    /// <summary>Whether the wheel must stay locked because of the current tutorial.</summary>
    public bool needForbiddenDrawline() => currentType == GuideType.ReduceMoves;

    /// <summary>Removes the dark layer although the tutorial continues.</summary>
    public void HideMask()
    {
        Spotlight.Hide();
        StaticUI.Instance.isUserGuideShowing = false;
    }

    /// <summary>Closes the tutorial as soon as the level has ended.</summary>
    protected override void OnUpdate()
    {
        if (tutorial.Exists() && Game.IsGameFinish()) InitUserGuide(GuideType.None);
    }

    /// <summary>The scene may be closed during a tutorial, so the tutorial is marked as closed here too.</summary>
    protected override void OnDestroy() => StaticUI.Instance.OrNull()?.isUserGuideShowing = false;

    private void Show(GuideType type, Template template)
    {
        currentType = type;
        if (template.DarkensScene) Spotlight.Show();
        if (template.LocksWheel) Game.Parts.Wheel.lineDrawer.canControl = false;
        tutorial = template.Create();
        Node.Add(new Node($"{type}") { Anchor = Anchor.Fill, Components = [tutorial] });
        tutorial.StartGuid();
    }

    private void CloseTutorial()
    {
        if (!tutorial.Exists()) return;
        var closingTutorial = tutorial;
        previousType = currentType;
        currentType = GuideType.None;
        tutorial = null;
        closingTutorial.CloseBaseBoard();
        closingTutorial.Node.DestroyNow();
    }
}
