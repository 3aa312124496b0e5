using static Quillet.Game.SideGames.SlotFullPageMode;

namespace Quillet.Game.SideGames;

/// <summary>The dialog that asks a question after a loss, or before the player leaves a level.</summary>
public sealed class UITileSlotFull : PageBase
{
    private readonly ProgressRow progressRow = new();
    private readonly Paragraph description = new("");
    private readonly Paragraph hint = new("") { TextSize = 28, Color = Theme.Coral.Dark };
    private readonly UITileHeartGame hearts = new();
    private readonly PopupBtnController leftButton = new("LeftBtn"), rightButton = new("RightBtn");
    private readonly Button shopButton = new(Theme.Purple, "Helpers")
    {
        Name = "Shop", Width = 320, Click = static () => PageManager.Instance?.OpenUI("UITilePropShop", "Tile_Level"),
    };
    private Card card = null!;

    /// <summary>The current question.</summary>
    private PopupBase? popup;

    /// <summary>Functions that create the questions.</summary>
    public static IReadOnlyDictionary<SlotFullPageMode, Func<UITileSlotFullParam, PopupBase>> Popups { get; } =
        new Dictionary<SlotFullPageMode, Func<UITileSlotFullParam, PopupBase>>
        {
            [NormalFailed] = static param => new NormalFailedPopup(param),
            [Failed] = static param => Hub.PlayMode == SideGameId.Pairs ? new PairsFailedPopup(param) : new FailedPopup(param),
            [GoBack] = static param => new GoBackPopup(param),
            [RepeatPlay] = static param => new RepeatPlayPopup(param),
            [UseMagnet] = static param => new UseMagnetPopup(param),
            [Tile3D] = static param => new Tile3DPopup(param),
            [GoBack3D] = static param => new GoBack3DPopup(param),
            [Tile3DTimeup] = static param => new Tile3DTimeupPopup(param),
            [BlockFailed] = static param => new Blocks.BlockFailedPopup(param),
            [Jam3DFailed] = static param => new Jam3DFailedPopup(param),
        };

    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    /// <summary>Whether the level isn't lost, and the dialog asks whether to leave it.</summary>
    private bool AsksToLeave => popup is GoBackPopup;

    /// <summary>Whether the back key closes the dialog. After a loss it doesn't, so that the player can't give up by mistake.</summary>
    public override bool CanClose => AsksToLeave;

    /// <summary>Closes the dialog and returns to the level.</summary>
    public override void CloseButton() => popup?.OnClickRightBtn();

    protected override Node CreateView()
    {
        leftButton.Click = () => popup?.OnClickLeftBtn();
        rightButton.Click = () => popup?.OnClickRightBtn();
        card = new Card(" ", Theme.Coral)
        {
            Children = [progressRow, description, hint, hearts, new ButtonRow(leftButton, rightButton), shopButton],
        };
        return card;
    }

    protected override void OnBeginOpen(bool isReturning) => Refresh();
    protected override void OnReopen() => Refresh();
    protected override void OnOpened(bool isReturning) => Sound.Instance?.Play(Sound.Tile.Tile_Reply_Popups, 1);

    public override void OnCoverPageRemove(string pageName)
    {
        base.OnCoverPageRemove(pageName);
        // Update the price. The player may have bought something in the shop in the meantime.
        Refresh();
    }

    private void Refresh()
    {
        if (pageParam is not UITileSlotFullParam param) return;
        popup = Popups.GetValueOrDefault(param.Question, Popups[NormalFailed])(param);
        card.Title = popup.Title;
        description.Text = popup.Description;
        hint.Text = popup.Hint;
        hint.Active = popup.Hint != "";
        ShowAnswers(popup.LeftAnswer, popup.RightAnswer, param.LevelRun.CanContinue);
        shopButton.Active = AsksToLeave;
        progressRow.Active = param.LevelRun.LevelConfig is not null;
        progressRow.Show(param.LevelRun.Level, Hub.EndLevelId);
    }

    /// <param name="canContinue">Whether the player can pay to continue the level. If not, the button with a price is hidden.</param>
    private void ShowAnswers(PopupAnswer leftAnswer, PopupAnswer rightAnswer, bool canContinue)
    {
        var hasPrice = canContinue && (leftAnswer.Price is { rewardCount: > 0 } || rightAnswer.Price is { rewardCount: > 0 });
        ShowAnswer(leftButton, leftAnswer);
        ShowAnswer(rightButton, rightAnswer);

        // Show the player's hearts if they can lose one by giving up, or can pay with one to continue.
        var canPayWithHeart = canContinue && leftAnswer.Price is { rewardId: TileGamePropId.TILE_HEART_ID };
        hearts.Active = HeartManager.Instance.IsHeartAtStake || canPayWithHeart;

        void ShowAnswer(PopupBtnController button, PopupAnswer answer)
        {
            button.Show(answer, isHigh: hasPrice);
            button.Active = canContinue || answer.Price is null;
        }
    }
}
