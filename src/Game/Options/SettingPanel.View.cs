/*
 * Builds the node tree of the settings panel and keeps the parts that depend on the player and the
 * scene up to date. The constructor creates the mask, the bottom button and the sliding card, and
 * OnCreate attaches them to the component's node. Creating a menu item also records it in
 * menuItems together with a test for its visibility. Refresh runs these tests, so a row keeps its
 * state after a change of sign-in or configuration until Refresh is called again.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

// Creates the panel: switches for sound and reminders, menu items that open dialogs, and a button that leaves the scene.
public sealed partial class SettingPanel
{
    /// <summary>
    /// Width is the part of the card that lies inside the window. A centred row of 420 leaves a
    /// margin of 40 on both sides of these 500.
    /// </summary>
    private const float Width = 500, RowWidth = 420, RowHeight = 74;

    /// <summary>The panel's horizontal position while it is open. Its round corners on the left are outside the window.</summary>
    private const float ShownX = -70;

    /// <summary>The panel's horizontal position while it is closed.</summary>
    private const float HiddenX = ShownX - Width - 80;

    private readonly Node panel;
    private readonly Panel content;
    private readonly Button sceneMask, bottomButton;
    private readonly Label versionText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Anchor = Bottom, Y = 30 };

    /// <summary>The menu items, with a function that decides whether an item is visible at the moment.</summary>
    private readonly List<(Button Row, Func<bool> IsVisible)> menuItems = [];

    /// <summary>
    /// The bottom button must exist before CreateContent runs, because that method puts it among
    /// the card's children. The list menuItems is filled during the same call, which works because
    /// field initializers run before this body. The panel starts inactive, so the mask, which fills
    /// the whole area, is not there while the settings are closed.
    /// </summary>
    public SettingPanel()
    {
        sceneMask = new Button { Name = "OverMask", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Click = CloseSetting };
        bottomButton = new Button(Theme.Blue, "") { Name = "BottomButton", Anchor = Bottom, Y = 118, Width = RowWidth, Click = BottomButtonClick };
        content = CreateContent();
        panel = new Node("Panel") { Anchor = Fill, Active = false, Children = [sceneMask, content] };
    }

    private static bool IsSignedIn => AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
    /// <summary>
    /// Help counts as available unless the configuration says exactly "false". Missing data gives
    /// null, which differs from "false", so the item is then shown as well.
    /// </summary>
    private static bool IsHelpAvailable => Data.SourceData?.IsShowFaq != "false";
    private static ConfigRateDialog? RateConfig => Data.BusinessData?.ConfigData?.ConfigRateDialog;
    /// <summary>
    /// Without a configuration, the pattern doesn't match and the old dialog is used.
    /// </summary>
    private static DialogType RateDialog => RateConfig is { IsFilterComment: true } ? DialogType.RateDialog : DialogType.OldRateDialog;

    protected override void OnCreate() => Node.Add(panel);

    /// <summary>
    /// The pivot is at the left edge, so X is the position of that edge. The card is 500 + 70 + 20
    /// = 590 wide: open, it reaches from -70 to 520; closed, it starts at -650 and ends at -60,
    /// outside the window. A change of Width or ShownX moves these values along, but the 20 here
    /// must stay in step with the 20 in the inner node.
    /// </summary>
    private Panel CreateContent() => new("Content")
    {
        Picture = "ui/card-plain", Anchor = new((0, 0), (0, 1)), Pivot = (0, 0.5f), Size = (Width - ShownX + 20, 56), X = HiddenX, Touchable = true,
        Children = [
            new Node
            {
                // Cuts the card down to its visible part, so that the children can be centred in
                // it. The width is 590 - 90 = 500, and the shift of 35 - 10 = 25 makes up for 70
                // hidden units on the left and 20 spare ones on the right. The -56 takes back the
                // extra height of the card.
                Anchor = Fill, Size = (ShownX - 20, -56), X = -ShownX / 2 - 10,
                Children = [
                    new Ribbon("Settings", Theme.Coral) { Anchor = Top, Y = -74, Width = Width - 20 },
                    CreateMenu(),
                    bottomButton,
                    versionText,
                ],
            },
            new Button
            {
                Name = "Close", Picture = Theme.Blue.Round, Icon = "ui/close", IconSize = 40, Size = (84, 84),
                Anchor = TopRight, Position = (-26, -96), Click = CloseSetting,
            },
        ],
    };

    /// <summary>
    /// The order of the children is the order on the screen. Test builds show the "Tools" row in
    /// addition, so their rows are closer together. "Help" and "Write to us" exclude each other
    /// through IsHelpAvailable, so at most one of them takes up space.
    /// </summary>
    private Column CreateMenu() => new()
    {
        Anchor = Top, Pivot = (0.5f, 1), Y = -150, FitWidth = true, FitHeight = true, Spacing = PlatformUtil.GetAppIsRelease(true) ? 9 : 5,
        Children = [
            CreateSwitch("ui/icon-speaker", "Sound", new ButtonSoundToggle()),
            CreateSwitch("ui/icon-music", "Music", new ButtonMusicToggle()),
            CreateSwitch("ui/icon-bell", "Reminders", new LocalNotificationToggle()),
            new Node { Size = (RowWidth, 8) },
            CreateMenuItem("ui/icon-shop", "Shop", OnClickShop),
            CreateMenuItem("ui/icon-puzzle", "How to play", static () => Open(DialogType.SelectHowToPlayDialog)),
            CreateMenuItem("ui/icon-speech", "Help", static () => Open(DialogType.WebDialog), static () => IsHelpAvailable),
            CreateMenuItem("ui/icon-envelope", "Write to us", XUtils.SendEmail, static () => !IsHelpAvailable && Const.APP_EMAIL != ""),
            CreateMenuItem("ui/icon-shield", "Privacy", static () => Open(DialogType.PrivacyPolicyDialog)),
            CreateSignIn(),
            CreateMenuItem("ui/icon-television", "Your computers", static () => DialogController.Instance?.Open(new PassphraseDialog()),
                static () => !ServiceConnection.IsLocal && IsSignedIn),
            CreateMenuItem("ui/icon-wave", "Sign out", OnClickSignOut, static () => PlayerFolder.IsGuest || IsSignedIn),
            CreateMenuItem("ui/icon-ticket", "Bonus codes", static () => AppFacade.Instance.GetEmailGatherManager.ShowPanel(),
                static () => AppFacade.Instance.GetEmailGatherManager.IsEnable()),
            CreateMenuItem("ui/icon-glowing-star", "Rate the game", OnClickRate, static () => RateConfig is not { IsShown: false }),
            CreateTools(),
        ],
    };

    private static void Open(DialogType dialog) => DialogController.Instance?.ShowDialog(dialog);

    private static void OnClickShop() => StoreDialog.Open(StoreDialog.OpenSource.Setting, DialogShow.REPLACE_CURRENT);

    private void OnClickSignOut()
    {
        // A guest is checked first, because "Sign out" is also shown to guests who aren't signed
        // in with an account.
        if (PlayerFolder.IsGuest) PlayerFolder.SignOutGuest();
        else FBLogin.FBLogout();
        // The tests for "Sign in", "Sign out" and "Your computers" depend on the state that was
        // just changed.
        Refresh();
    }

    private static void OnClickRate() => Open(RateDialog);

    /// <summary>Shows the menu items that are available now.</summary>
    private void Refresh()
    {
        foreach (var (row, isVisible) in menuItems) row.Active = isVisible();
        versionText.Text = $"version {PlatformUtil.GetVersionName()}";
        UpdateBottomButton();
    }

    private void UpdateBottomButton()
    {
        // A null text means that the scene has no such button. It is then hidden and keeps its
        // previous text.
        var text = GetBottomButtonText();
        bottomButton.Active = text is not null;
        if (text is not null) bottomButton.Text = text;
    }

    /// <summary>
    /// The label gets 420 - 240 = 180, which is less than in a menu item, because the toggle
    /// follows it in the same row.
    /// </summary>
    private static Row CreateSwitch(Picture icon, string text, Toggle toggle)
    {
        var row = CreateRow("ui/panel-blue", icon, text, RowWidth - 240);
        row.Add(toggle);
        return row;
    }

    /// <param name="isVisible">If left out, the item is always visible.</param>
    private Button CreateMenuItem(Picture icon, string text, Action click, Func<bool>? isVisible = null)
    {
        // The button itself has the background picture and takes the clicks, so the row inside it
        // gets no background. The button is returned so that callers can add more to it, such as a
        // badge.
        var row = new Button { Name = text, Picture = "ui/panel-cream", Size = (RowWidth, RowHeight), Click = click };
        row.Add(CreateRow(null, icon, text, RowWidth - 160));
        menuItems.Add((row, isVisible ?? (static () => true)));
        return row;
    }

    private Button CreateSignIn()
    {
        // The badge is a child of the item, so it disappears with it when the player is signed in.
        var row = CreateMenuItem("ui/icon-wave", "Sign in", static () => Open(DialogType.FBSignIn), static () => !IsSignedIn);
        row.Add(new LoginRewardBadge { Anchor = Right, X = -76 });
        return row;
    }

    /// <summary>Creates the menu item for the developer console and the button for the ads' test tool. Only test builds show them.</summary>
    private Button CreateTools()
    {
        var row = CreateMenuItem("ui/icon-gear", "Tools", static () => Open(DialogType.ConsoleDialog), static () => !PlatformUtil.GetAppIsRelease(true));
        // This button lies inside the "Tools" item and has its own click action. As a child, it
        // needs no visibility test of its own.
        row.Add(new Button
        {
            Name = "TestAds", Picture = Theme.Blue.Small, Icon = "ui/video", IconSize = 34, Size = (110, 60),
            Anchor = Right, X = -72, Click = ADUtil.ShowTestTool,
        });
        return row;
    }

    /// <summary>
    /// The padding, the icon and one gap take 20 + 52 + 18 = 90, and the label starts there. A text
    /// that is too long for textWidth can shrink down to Theme.Small.
    /// </summary>
    private static Row CreateRow(Picture? background, Picture icon, string text, float textWidth) => new()
    {
        Picture = background, Size = (RowWidth, RowHeight), Spacing = 18, Padding = (20, 0), Align = Left,
        Children = [
            new Panel { Picture = icon, Size = (52, 52) },
            new Label { Text = text, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (textWidth, 50), MinTextSize = Theme.Small },
        ],
    };
}
