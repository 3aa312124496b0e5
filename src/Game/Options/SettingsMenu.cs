/*
 * Builds the column of settings rows and decides which of them the player sees. The constructor
 * adds three switches, which stay visible, and then the items, each recorded in a list with a test
 * for its visibility. Refresh runs these tests; SettingPanel calls it before it slides in and
 * after sign-in events, and SignOut calls it directly. Between these calls, the rows don't follow
 * changes of the account or the configuration.
 */
using static Quillet.Engine.Anchor;

namespace Quillet.Game;

/// <summary>
/// The rows of the settings: switches for sound and reminders, then items that open dialogs. The settings stay open behind these dialogs.
/// </summary>
public sealed class SettingsMenu : Column
{
    public const float RowWidth = 420;

    private const float RowHeight = 74;

    /// <summary>The items, with a function that decides whether an item is visible at the moment.</summary>
    private readonly List<(Button Item, Func<bool> IsVisible)> items = [];

    /// <summary>
    /// The rows appear in the order in which they are added. No test runs here, so the owner must
    /// call Refresh before the menu is shown.
    /// </summary>
    public SettingsMenu()
    {
        FitWidth = true;
        FitHeight = true;
        // The rows fill the height of the panel: there is no room for another one. Test builds have one more, so theirs are closer together.
        Spacing = PlatformUtil.GetAppIsRelease(true) ? 9 : 5;

        Add(CreateSwitch("ui/icon-speaker", "Sound", new ButtonSoundToggle()));
        Add(CreateSwitch("ui/icon-music", "Music", new ButtonMusicToggle()));
        Add(CreateSwitch("ui/icon-bell", "Reminders", new LocalNotificationToggle()));
        Add(new Node { Size = (RowWidth, 8) });
        AddItem("ui/icon-shop", "Shop", static () => StoreDialog.Open(StoreDialog.OpenSource.Setting));
        AddItem("ui/icon-puzzle", "How to play", static () => Open(DialogType.SelectHowToPlayDialog));
        AddItem("ui/icon-speech", "Help", static () => Open(DialogType.WebDialog), static () => IsHelpAvailable);
        AddItem("ui/icon-envelope", "Write to us", XUtils.SendEmail, static () => !IsHelpAvailable && Const.APP_EMAIL != "");
        AddItem("ui/icon-shield", "Privacy", static () => Open(DialogType.PrivacyPolicyDialog));
        // AddItem returns the button, so the badge becomes its child and is hidden together with
        // it.
        AddItem("ui/icon-wave", "Sign in", static () => Open(DialogType.FBSignIn), static () => !IsSignedIn)
            .Add(new LoginRewardBadge { Anchor = Right, X = -76 });
        // The item needs a server: it is hidden while the service runs inside the game, even if
        // the player is signed in.
        AddItem("ui/icon-television", "Your computers", static () => DialogController.Instance?.Open(new PassphraseDialog()),
            static () => !ServiceConnection.IsLocal && IsSignedIn);
        // A guest who isn't signed in sees both "Sign in" and "Sign out", since the two tests
        // don't exclude each other.
        AddItem("ui/icon-wave", "Sign out", SignOut, static () => PlayerFolder.IsGuest || IsSignedIn);
        AddItem("ui/icon-ticket", "Bonus codes", static () => BonusCodes.ShowPanel(), static () => BonusCodes.IsEnable());
        AddItem("ui/icon-glowing-star", "Rate the game", static () => Open(RateDialog), static () => CanRate);
        AddItem("ui/icon-gear", "Tools", static () => Open(DialogType.ConsoleDialog), static () => !PlatformUtil.GetAppIsRelease(true))
            .Add(CreateAdTestButton());
    }

    private static bool IsSignedIn => AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn();
    /// <summary>
    /// Just the exact text "true" makes help available. With missing data or another value, "Write
    /// to us" takes its place, provided that there is an email address.
    /// </summary>
    private static bool IsHelpAvailable => Data.SourceData?.IsShowFaq == "true";
    private static EmailGatherManager BonusCodes => AppFacade.Instance.GetEmailGatherManager;
    private static ConfigRateDialog? RateConfig => Data.BusinessData?.ConfigData?.ConfigRateDialog;
    /// <summary>
    /// A missing configuration allows rating; only IsShown = false hides the item. RateDialog then
    /// falls back to the old dialog if there is no configuration.
    /// </summary>
    private static bool CanRate => RateConfig is null or { IsShown: true };
    private static DialogType RateDialog =>
        RateConfig is { IsFilterComment: true } ? DialogType.RateDialog : DialogType.OldRateDialog;

    /// <summary>Shows the items that are available now.</summary>
    public void Refresh()
    {
        foreach (var (item, isVisible) in items) item.Active = isVisible();
    }

    private static void Open(DialogType dialog) => DialogController.Instance?.ShowDialog(dialog);

    private void SignOut()
    {
        // Guests have a sign-out of their own, so this must be decided before the account's logout
        // is called.
        if (PlayerFolder.IsGuest) PlayerFolder.SignOutGuest();
        else FBLogin.FBLogout();
        Refresh();
    }

    /// <param name="isVisible">If left out, the item is always visible.</param>
    private Button AddItem(Picture icon, string text, Action click, Func<bool>? isVisible = null)
    {
        // The item is added to the column and to the list. If it were missing from the list,
        // Refresh would never change its visibility. The inner row has no background because the
        // button already draws one.
        var item = Add(new Button { Name = text, Picture = "ui/panel-cream", Size = (RowWidth, RowHeight), Click = click });
        item.Add(CreateRow(null, icon, text, RowWidth - 160));
        items.Add((item, isVisible ?? (static () => true)));
        return item;
    }

    private static Row CreateSwitch(Picture icon, string text, Toggle toggle)
    {
        // The label is 420 - 240 = 180 wide here, against 260 in an item, to leave space for the
        // toggle after it.
        var row = CreateRow("ui/panel-blue", icon, text, RowWidth - 240);
        row.Add(toggle);
        return row;
    }

    private static Row CreateRow(Picture? background, Picture icon, string text, float textWidth) => new()
    {
        Picture = background, Size = (RowWidth, RowHeight), Spacing = 18, Padding = (20, 0), Align = Left,
        Children = [
            new Panel { Picture = icon, Size = (52, 52) },
            new Label
            {
                Text = text, TextSize = Theme.Body, Color = Theme.Ink, Align = Engine.Align.Left, Size = (textWidth, 50), MinTextSize = Theme.Small,
            },
        ],
    };

    /// <summary>
    /// Sits inside the "Tools" item, so it shares that item's visibility but handles its own
    /// clicks.
    /// </summary>
    private static Button CreateAdTestButton() => new()
    {
        Name = "TestAds", Picture = Theme.Blue.Small, Icon = "ui/video", IconSize = 34, Size = (110, 60),
        Anchor = Right, X = -72, Click = ADUtil.ShowTestTool,
    };
}
