namespace Quillet.Game;

/// <summary>Shows the short tutorials that can appear during a level, one at a time.</summary>
public sealed partial class UserGuid : Component
{
    public enum GuideType
    {
        None, FirstWord, SecondWord, ShuffleAndHint, ChallengeWord, Bonus, BonusBan, DailyWord, DailyMore, GuideSpecificHint, HalfHint,
        MultiHint, CatchButterfly, CatchButterfly2, ButterflyLevelTarget, ReduceMoves, RemoveAds, WeekRankGetStar, DisableWordGuide,
        GPCollectPig, GPCollectGoldPig, GPResetProgress, GPGoldPigWord, Default,
    }

    /// <summary>The tutorial that is shown; null if there is none.</summary>
    private NoviceGuide? tutorial;

    private GuideType previousType;

    /// <summary>Darkens the scene during a tutorial.</summary>
    public required Spotlight maskImage { get; init; }

    /// <summary>The display of the player's coins. Some tutorials point at it.</summary>
    public required Node rubyBalanceTrans { get; init; }

    /// <summary>The type of the tutorial that is shown.</summary>
    public GuideType GuideTypeStatus { get; private set; }

    private static BaseGame Game => LevelMaster.Instance.gamePtr;

    /// <summary>Creates the layer for tutorials, which covers the whole scene.</summary>
    public static UserGuid Create(Node balance)
    {
        var spotlight = new Spotlight();
        var tutorials = new UserGuid { maskImage = spotlight, rubyBalanceTrans = balance };
        _ = new Node("UserGuide") { Anchor = Anchor.Fill, Children = [spotlight], Components = [tutorials] };
        return tutorials;
    }

    /// <summary>Removes the tutorial of the previous level, if it is still open. Called at the start of each level.</summary>
    public void SetUserGuidElements()
    {
        tutorial.OrNull()?.Node.DestroyNow();
        tutorial = null;
        GuideTypeStatus = GuideType.None;
        previousType = GuideType.None;
        Game.Parts.Wheel.SetFixedAnswer("");
        HideMask();
    }

    /// <summary>Whether a tutorial can be shown now.</summary>
    public bool CanInitUserGuide(GuideType type)
    {
        if (CUtils.IsHalloweenGame()) return false;
        if (type is GuideType.None or GuideType.BonusBan or GuideType.Default) return true;
        return TutorialTemplate.All.ContainsKey(type) && PlayMode.Current.CanTeach(type, previousType, Game);
    }

    /// <summary>Closes the current tutorial and shows another one. <see cref="GuideType.None"/> only closes the current tutorial.</summary>
    public void InitUserGuide(GuideType type)
    {
        if (!CanInitUserGuide(type)) return;
        CloseTutorial();
        if (TutorialTemplate.All.TryGetValue(type, out var template)) Show(type, template);
        else
        {
            maskImage.Hide();
            if (type == GuideType.None && !Game.IsBusy) Game.Parts.Wheel.lineDrawer.canControl = true;
        }
        StaticUI.Instance.isUserGuideShowing = maskImage.IsOn;
    }

    /// <summary>Whether the wheel must stay locked because of the current tutorial.</summary>
    public bool needForbiddenDrawline() => GuideTypeStatus == GuideType.ReduceMoves;

    /// <summary>Removes the dark layer although the tutorial continues.</summary>
    public void HideMask()
    {
        maskImage.Hide();
        StaticUI.Instance.isUserGuideShowing = false;
    }

    protected override void OnUpdate()
    {
        // The player may find the last word while a tutorial is open.
        if (tutorial.Exists() && Game.IsGameFinish()) InitUserGuide(GuideType.None);
    }

    protected override void OnDestroy()
    {
        // The scene may be closed during a tutorial.
        StaticUI.Instance.OrNull()?.isUserGuideShowing = false;
    }

    private void Show(GuideType type, TutorialTemplate template)
    {
        GuideTypeStatus = type;
        if (template.DarkensScene) maskImage.Show();
        if (template.LocksWheel) Game.Parts.Wheel.lineDrawer.canControl = false;
        tutorial = template.Create();
        Node.Add(new Node($"{type}") { Anchor = Anchor.Fill, Components = [tutorial] });
        tutorial.StartGuid();
    }

    private void CloseTutorial()
    {
        if (!tutorial.Exists()) return;
        var closingTutorial = tutorial;
        tutorial = null;
        previousType = GuideTypeStatus;
        GuideTypeStatus = GuideType.None;
        closingTutorial.CloseBaseBoard();
        closingTutorial.Node.DestroyNow();
    }
}
