/*
 * Offers the next level, follows a lost one, sells hearts and shows a closing text, on pages that
 * PageManager opens by name. PageFactory looks up a class by the Path in its settings row, so a
 * renamed class needs the same change there. The closing buttons call ClickClose, which plays a
 * sound and then calls CloseButton. The start and fail pages override CloseButton to lead
 * elsewhere, while the others just close.
 */
namespace Quillet.Game.SideGames;

// The plainest form of the pages that all puzzle games share, each until it has its own.

/// <summary>Where the next level is chosen.</summary>
public sealed class UITileGameStart : PageBase
{
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    private readonly Button play = new(Theme.Green, "") { Name = "Play", Size = (420, 120), Click = static () => Hub.EnterLevel() };

    public override void CloseButton() => AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(SceneNames.Map);

    protected override Node View() => new Panel("Start")
    {
        Anchor = Anchor.Fill, Color = "#7f9df0",
        Children = [new Housed(play), new Housed(new Button(Theme.Blue, "Home") { Name = "Home", Click = ClickClose }) { Y = -240 }],
    };

    protected override void OnBeginOpen(bool pIsBack)
    {
        Hub.JoinActivity();
        // Set at each opening, because a page kept in memory keeps its button while the current
        // level can change.
        play.Text = $"Level {Hub.CurLevel}";
    }
}

/// <summary>Follows a level that was given up.</summary>
public sealed class UITileGameFail : PageBase
{
    private static AdditionalGameManager Hub => AppFacade.Instance.AdditionalGameManager;

    public override void CloseButton() => Run(Leave());

    protected override Node View() => new Card("Next time!", Theme.Blue) { Children = [new Button(Theme.Green, "Continue") { Name = "GoOn", Click = ClickClose }] };

    private static IEnumerator<Wait> Leave()
    {
        // The start page opens only after this wait has ended.
        yield return Wait.For(Hub.ShowDueAd());
        Hub.OpenGameStartPage(new(OpenReason.LevelFail));
    }
}

/// <summary>Sells a heart.</summary>
public sealed class UITileStamina : PageBase
{
    protected override Node View() => new Card("More hearts", Theme.Coral) { Close = ClickClose, Children = [new PriceButton(Theme.Green, "+1", HeartManager.Price) { Name = "Buy", Click = Buy }] };

    private void Buy()
    {
        // Payment comes first: if UseProp returns false, no heart is added and the popup stays
        // open.
        if (!TilePropManager.Instance.UseProp(TileGamePropId.Quillet_Coin, HeartManager.Price)) return;
        TilePropManager.Instance.AddProp(TileGamePropId.TILE_HEART_ID);
        Close();
    }
}

/// <summary>Offers a prop that is used up.</summary>
public sealed class UITilePropPack : PageBase
{
    protected override Node View() => new Card("All used up", Theme.Blue) { Close = ClickClose, Children = [new Paragraph("More of them will be sold here.")] };
}

/// <summary>The end of a week, or of all levels.</summary>
public sealed class UITileGameAllLevelFinish : PageBase
{
    private readonly Paragraph text = new("");
    private readonly Card card = new("The end", Theme.Gold);

    protected override Node View()
    {
        card.Close = ClickClose;
        card.Add(text);
        return card;
    }

    protected override void OnBeginOpen(bool pIsBack)
    {
        // OpenPage stores pageParam before it calls OnBeginOpen, so it can be read here. With null
        // or another type, the card keeps its former texts, at first "The end" and an empty
        // paragraph.
        if (pageParam is UITileGameAllLevelFinishParams end) (card.Title, text.Text) = (end.title, end.description);
    }
}
