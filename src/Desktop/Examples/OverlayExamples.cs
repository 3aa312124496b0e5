using static Quillet.Engine.Theme;

namespace Quillet.Desktop;

/// <summary>Kinds of dialogs and messages, and what a dialog's card can contain.</summary>
internal static class OverlayExamples
{
    /// <summary>A dialog that needs an answer, so it has no close button.</summary>
    public static Node CreateQuestion() => CreateDialogPage(static () => new Example(static dialog => new Card("Continue?", Purple)
    {
        Children = [
            new Panel { Picture = "ui/icon-hourglass", Size = (130, 130) },
            new Paragraph("You have no moves left. Three more are enough to win."),
            new PriceButton(Green, "Continue", 280) { Width = 420, Click = dialog.Close },
            new ButtonRow(new Button(Grey, "Give up") { Click = dialog.Close }, new Button(Blue, "Free") { Click = dialog.Close }),
        ],
    }));

    /// <summary>A dialog without a title.</summary>
    public static Node CreateDialogWithoutTitle() => CreateDialogPage(static () => new Example(static dialog => new Card
    {
        Close = dialog.ClickClose,
        Children = [
            new Label { Text = "Well done!", TextSize = Heading, Color = Ink },
            new RewardGrid(
                new("ui/icon-coin", "+50", Gold), new("ui/icon-hint", "+2", Blue), new("ui/icon-search", "+1", Blue),
                new("ui/icon-sparkles", "+1", Purple), new("ui/icon-heart", "1 h", Coral)),
            new Button(Green, "Claim") { Click = dialog.Close },
        ],
    }));

    /// <summary>The icons for rewards of the puzzle games: available, not available, collected, and the plain one.</summary>
    public static Node CreateRewardIcons()
    {
        var undo = new Prize(Game.SideGames.TileProp.Find(Game.SideGames.TileGamePropId.TILE_REVOCATION_ID)!.Kind, 2);
        var starred = new Game.SideGames.UITileGameRewardItem(undo);
        starred.ShowStar();
        return new Row
        {
            Spacing = 40, FitWidth = true, FitHeight = true, Picture = "ui/card-plain", Padding = (50, 40),
            Children = [
                starred,
                new Game.SideGames.UITileGameRewardItem(undo) { IsGray = true },
                new Game.SideGames.UITileGameRewardItem(undo) { IsGet = true },
                new Game.SideGames.UIRewardItem(undo),
            ],
        };
    }

    public static Node CreateDialogWithList() => CreateDialogPage(static () => new Example(static dialog => new Card("Ranking", Gold)
    {
        Close = dialog.ClickClose,
        Children = [
            new CardList(620)
            {
                List = { Count = 50, CreateItem = static () => new PlayerRow(), Bind = static (index, row) => ((PlayerRow)row).Show(index) },
            },
            new Button(Green, "Play") { Click = dialog.Close },
        ],
    }));

    public static Node CreateWaitDialog()
    {
        var overlay = new SceneOverlay();
        return Page(overlay, () => ((WaitDialog)overlay.Dialogs.GetDialog(DialogType.WaitDialog)!).StartWait("Looking for your friends ..."));
    }

    public static Node CreateMessages() => Page(new SceneOverlay(), static () =>
    {
        Toast.Instance!.ShowMessage("No video is ready. Please try again later.", 3);
        Notice.Instance!.ShowMessage("Five words with six letters found", nameof(Const.EventQuestType.LEVEL), "");
    });

    /// <summary>Returns a page that opens the dialog when it starts, and again with a button.</summary>
    public static Node CreateDialogPage(Func<Dialog> make, DialogData? data = null)
    {
        var overlay = new SceneOverlay { Dialogs = { baseDialogs = new Dictionary<DialogType, Func<Dialog>> { [DialogType.Gift] = make } } };
        return Page(overlay, () => overlay.Dialogs.ShowDialog(DialogType.Gift, DialogShow.STACK, data ?? new DialogData()));
    }

    private static Node Page(SceneOverlay overlay, Action show) => new()
    {
        Anchor = Anchor.Fill,
        Children = [new Button(Blue, "Again") { Click = show }, overlay],
        Components = [new CallOnStart(show)],
    };

    private sealed class Example(Func<Dialog, Node> view) : Dialog
    {
        protected override Node CreateView() => view(this);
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

        public void Show(int index)
        {
            place.SetNumber(index + 1);
            name.Text = index % 2 == 0 ? "Bee" : "Butterfly";
            score.SetNumber(50_000 - index * 37, "N0");
        }
    }
}

/// <summary>Calls an action when its node starts.</summary>
internal sealed class CallOnStart(Action call) : Component
{
    protected override void OnStart() => call();
}
