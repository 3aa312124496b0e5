/*
 * Builds pages that open something over themselves. CreatePage is the common base: it joins a
 * button, a SceneOverlay and an action that runs at the start and again on each click.
 * CreateDialogPage supplies an action that shows a dialog from a factory, and CreateCardPage
 * builds on that for dialogs that consist of just a card. The wait dialog and the messages supply
 * actions of their own, while the reward icons are a plain row without an overlay.
 */
using Quillet.Game.SideGames;
using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Shows dialogs and messages that open over a scene.</summary>
internal static class OverlayExamples
{
    /// <summary>Shows a dialog without a close button, because the player must answer it.</summary>
    public static Node CreateQuestion() => CreateCardPage(static dialog => new Card("Continue?", Purple)
    {
        Children = [
            new Panel { Picture = "ui/icon-hourglass", Size = (130, 130) },
            new Paragraph("You have no moves left. Three more are enough to win."),
            new PriceButton(Green, "Continue", 280) { Width = 420, Click = dialog.Close },
            new ButtonRow(new Button(Grey, "Give up") { Click = dialog.Close }, new Button(Blue, "Free") { Click = dialog.Close }),
        ],
    });

    /// <summary>Shows a dialog without a title.</summary>
    public static Node CreateDialogWithoutTitle() => CreateCardPage(static dialog => new Card
    {
        Close = dialog.ClickClose,
        Children = [
            new Label { Text = "Well done!", TextSize = Heading, Color = Ink },
            new RewardGrid(
                new("ui/icon-coin", "+50", Gold), new("ui/icon-hint", "+2", Blue), new("ui/icon-search", "+1", Blue),
                new("ui/icon-sparkles", "+1", Purple), new("ui/icon-heart", "1 h", Coral)),
            new Button(Green, "Claim") { Click = dialog.Close },
        ],
    });

    /// <summary>Shows the states of a reward icon in the puzzle games: available, not available, collected, and the plain icon.</summary>
    public static Node CreateRewardIcons()
    {
        // All four icons share this one prize. The starred icon is built ahead of the row because
        // its star comes from a method call, which an object initializer can't contain.
        var undo = new Prize(TileProp.Find(TileGamePropId.TILE_REVOCATION_ID)!.Kind, 2);
        var starred = new UITileGameRewardItem(undo);
        starred.ShowStar();
        return new Row
        {
            Spacing = 40, FitWidth = true, FitHeight = true, Picture = "ui/card-plain", Padding = (50, 40),
            Children = [
                starred,
                new UITileGameRewardItem(undo) { IsGray = true },
                new UITileGameRewardItem(undo) { IsGet = true },
                new UIRewardItem(undo),
            ],
        };
    }

    public static Node CreateDialogWithList() => CreateCardPage(static dialog => new Card("Ranking", Gold)
    {
        Close = dialog.ClickClose,
        Children = [
            new CardList(620)
            {
                // Creating a row and filling it are separate steps, so a row can be bound to a
                // different index later. Bind casts to PlayerRow, so CreateItem must return that
                // type.
                List = { Count = 50, CreateItem = static () => new PlayerRow(), Bind = static (index, row) => ((PlayerRow)row).Show(index) },
            },
            new Button(Green, "Play") { Click = dialog.Close },
        ],
    });

    public static Node CreateWaitDialog()
    {
        var overlay = new SceneOverlay();
        // Looks the dialog up on each call rather than while the page is built. This page
        // registers no dialog itself, so the overlay has to provide the WaitDialog, or the call
        // fails on null.
        return CreatePage(overlay, () => ((WaitDialog)overlay.Dialogs.GetDialog(DialogType.WaitDialog)!).StartWait("Looking for your friends ..."));
    }

    /// <summary>
    /// The action reaches the toast and the notice through their static instances, which it reads
    /// only when it runs. Both must exist by the time the page starts.
    /// </summary>
    public static Node CreateMessages() => CreatePage(new SceneOverlay(), static () =>
    {
        Toast.Instance!.ShowMessage("No video is ready. Please try again later.", 3);
        Notice.Instance!.ShowMessage("Five words with six letters found", nameof(Const.EventQuestType.LEVEL), "");
    });

    /// <summary>Returns a page that opens a dialog at once. A button on the page opens the dialog again.</summary>
    public static Node CreateDialogPage(Func<Dialog> createDialog, DialogData? data = null)
    {
        // Gift is merely the key under which the factory is stored, whatever dialog it creates.
        // ShowDialog below has to use the same key.
        var overlay = new SceneOverlay { Dialogs = { baseDialogs = new Dictionary<DialogType, Func<Dialog>> { [DialogType.Gift] = createDialog } } };
        // Without data, each opening gets a new DialogData. Data given by the caller is one object
        // that all openings share.
        return CreatePage(overlay, () => overlay.Dialogs.ShowDialog(DialogType.Gift, DialogShow.STACK, data ?? new DialogData()));
    }

    /// <summary>Returns a page that opens a dialog with the given card at once.</summary>
    private static Node CreateCardPage(Func<Dialog, Node> createCard) => CreateDialogPage(() => new CardDialog(createCard));

    /// <summary>
    /// The action is deferred to the start because it works with the overlay, which should be part
    /// of the page by then.
    /// </summary>
    private static Node CreatePage(SceneOverlay overlay, Action open) => new()
    {
        Anchor = Anchor.Fill,
        Children = [new Button(Blue, "Again") { Click = open }, overlay],
        Components = [new CallOnStart(open)],
    };

    /// <summary>
    /// Hands itself to the card's factory, so that buttons on the card can call this dialog's Close
    /// or ClickClose.
    /// </summary>
    private sealed class CardDialog(Func<Dialog, Node> createCard) : Dialog
    {
        protected override Node CreateView() => createCard(this);
    }

    private sealed class PlayerRow : Panel
    {
        private readonly Label place = new() { Anchor = Anchor.Left, X = 46, TextSize = Body, Color = Ink };
        private readonly Label name = new() { Anchor = Anchor.Left, X = 92, TextSize = Body, Color = Ink, Align = Align.Left, Font = Font.Medium };
        private readonly Label score = new() { Anchor = Anchor.Right, X = -30, TextSize = Body, Color = Gold.Dark, Align = Align.Right };

        public PlayerRow()
        {
            Picture = "ui/panel-cream";
            foreach (var part in (Node[])[place, name, score]) Add(part);
        }

        /// <summary>
        /// Sets every text that depends on the index, so nothing remains from an earlier binding.
        /// Index 0 gives place 1, "Bee" and 50,000 points. Index 49, the last in the list, gives
        /// place 50, "Butterfly" and 50,000 - 49 * 37 = 48,187.
        /// </summary>
        public void Show(int index)
        {
            place.SetNumber(index + 1);
            name.Text = index % 2 == 0 ? "Bee" : "Butterfly";
            score.SetNumber(50_000 - index * 37, "N0");
        }
    }
}
