using static Quillet.Game.SideGames.SlotFullPageMode;

namespace Quillet.Game.SideGames;

/// <summary>
/// Asks what to do when a level stops: it is lost, or the player is about to leave it.
/// Which question that is says the <see cref="SlotFullPageMode"/>.
/// </summary>
public sealed class UITileSlotFull : PageBase
{
    private const int Playing = 2;

    private readonly ProgressNode[] nodes = [new(), new(), new(), new(), new()];
    private readonly Row strip = new() { Name = "Strip", FitWidth = true, FitHeight = true };
    private readonly Paragraph describe = new(""), hint = new("") { TextSize = 28, Color = Theme.Coral.Dark };
    private readonly UITileHeartGame hearts = new();
    private readonly PopupBtnController left = new("LeftBtn"), right = new("RightBtn");
    private readonly Button shop = new(Theme.Purple, "Helpers")
    {
        Name = "Shop", Width = 320, Click = static () => PageManager.Instance?.OpenUI("UITilePropShop", "Tile_Level"),
    };
    private Card card = null!;
    private PopupBase? popup;

    /// <summary>The question for each mode.</summary>
    public static IReadOnlyDictionary<SlotFullPageMode, Func<UITileSlotFullParam, PopupBase>> Popups { get; } =
        new Dictionary<SlotFullPageMode, Func<UITileSlotFullParam, PopupBase>>
        {
            [NormalFailed] = static param => new NormalFailedPopup(param),
            [Failed] = static param => new FailedPopup(param),
            [GoBack] = static param => new GoBackPopup(param),
            [RepeatPlay] = static param => new RepeatPlayPopup(param),
            [UseMagnet] = static param => new UseMagnetPopup(param),
            [Tile3D] = static param => new Tile3DPopup(param),
            [GoBack3D] = static param => new GoBack3DPopup(param),
            [Tile3DTimeup] = static param => new Tile3DTimeupPopup(param),
            [BlockFailed] = static param => new Blocks.BlockFailedPopup(param),
            [Jam3DFailed] = static param => new Jam3DFailedPopup(param),
        };

    /// <summary>A lost level is given up by its button only.</summary>
    public override bool CanClose => popup is GoBackPopup;
    /// <summary>The way out of the question leads back into the level.</summary>
    public override void CloseButton() => popup?.OnClickRightBtn();

    protected override Node CreateView()
    {
        foreach (var node in nodes) strip.Add(node);
        left.Click = () => popup?.OnClickLeftBtn();
        right.Click = () => popup?.OnClickRightBtn();
        return card = new Card(" ", Theme.Coral) { Children = [strip, describe, hint, hearts, new ButtonRow(left, right), shop] };
    }

    protected override void OnBeginOpen(bool pIsBack) => Ask();
    protected override void OnReopen() => Ask();
    protected override void OnOpened(bool pIsBack) => Sound.instance?.Play(Sound.Tile.Tile_Reply_Popups, 1);

    /// <summary>What was bought meanwhile may have changed the price.</summary>
    public override void OnCoverPageRemove(string pPageName)
    {
        base.OnCoverPageRemove(pPageName);
        Ask();
    }

    private void Ask()
    {
        if (pageParam is not UITileSlotFullParam param) return;
        popup = Popups.GetValueOrDefault(param.mode, Popups[NormalFailed])(param);
        (card.Title, describe.Text, hint.Text, hint.Active) = (popup.Title, popup.Description, popup.Hint, popup.Hint != "");
        // Not every game can go on after a loss.
        var goesOn = param.Run.IsPlaying || param.Run.CanPlayOn;
        var isHigh = goesOn && (popup.LeftAnswer.Price is { rewardCount: > 0 } || popup.RightAnswer.Price is { rewardCount: > 0 });
        left.Show(popup.LeftAnswer, isHigh);
        right.Show(popup.RightAnswer, isHigh);
        (left.Active, right.Active) = (goesOn || popup.LeftAnswer.Price is null, goesOn || popup.RightAnswer.Price is null);
        shop.Active = popup is GoBackPopup;
        // Whoever may lose one, or pays with one, sees how many there are.
        hearts.Active = HeartManager.Instance.IsHeartAtStake || (goesOn && popup.LeftAnswer.Price is { rewardId: TileGamePropId.TILE_HEART_ID });
        strip.Active = param.Run.LevelConfig is not null;
        for (var i = 0; i < nodes.Length; i++)
            nodes[i].Show(param.Run.Level - Playing + i, param.Run.Level, AppFacade.Instance.AdditionalGameManager.EndLevelId);
    }
}
