using static Quillet.Engine.Anchor;

namespace Quillet.Game;

public sealed partial class SettingPanel
{
    private const float Width = 500, Inside = 420, RowHeight = 74;
    /// <summary>The card's round corners on the left stay out of the window.</summary>
    private const float Home = -70;

    private readonly Node panel;
    private readonly Panel content;
    private readonly Button OverMask, bottomButton;
    private readonly Label VersionText = new() { TextSize = Theme.Small, Color = Theme.SoftInk, Anchor = Bottom, Y = 30 };
    private readonly List<(Button Row, Func<bool> IsOffered)> offers = [];

    public SettingPanel()
    {
        OverMask = new Button { Name = "OverMask", Anchor = Fill, Color = Theme.Dimmer, Alpha = 0, Click = CloseSetting };
        bottomButton = new Button(Theme.Blue, "") { Name = "BottomButton", Anchor = Bottom, Y = 118, Width = Inside, Click = BottomButtonClick };
        var rows = new Column
        {
            Anchor = Top, Pivot = (0.5f, 1), Y = -150, FitWidth = true, FitHeight = true, Spacing = PlatformUtil.GetAppIsRelease(true) ? 9 : 5,
            Children = [
                Switch("ui/icon-speaker", "Sound", new ButtonSoundToggle()),
                Switch("ui/icon-music", "Music", new ButtonMusicToggle()),
                Switch("ui/icon-bell", "Reminders", new LocalNotificationToggle()),
                new Node { Size = (Inside, 8) },
                Entry("ui/icon-shop", "Shop", OnClickShop),
                Entry("ui/icon-puzzle", "How to play", static () => Open(DialogType.SelectHowToPlayDialog)),
                Entry("ui/icon-speech", "Help", static () => Open(DialogType.WebDialog), ShowsHelp),
                Entry("ui/icon-envelope", "Write to us", XUtils.SendEmail, static () => !ShowsHelp() && Const.APP_EMAIL != ""),
                Entry("ui/icon-shield", "Privacy", static () => Open(DialogType.PrivacyPolicyDialog)),
                SignIn(),
                Entry("ui/icon-television", "Your computers", static () => DialogController.instance?.Open(new PassWordsDialog()),
                    static () => !ServiceConnection.IsLocal && AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn()),
                Entry("ui/icon-wave", "Sign out", OnClickSignOut,
                    static () => PlayerFolder.IsGuest || AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn()),
                Entry("ui/icon-ticket", "Bonus codes", static () => AppFacade.Instance.GetEmailGatherManager.ShowPanel(),
                    static () => AppFacade.Instance.GetEmailGatherManager.IsEnable()),
                Entry("ui/icon-glowing-star", "Rate the game", OnClickRate, static () => RateConfig is not { IsShown: false }),
                Tools(),
            ],
        };
        content = new Panel("Content")
        {
            Picture = "ui/card-plain", Anchor = new((0, 0), (0, 1)), Pivot = (0, 0.5f), Size = (Width - Home + 20, 56), X = Outside, Touchable = true,
            Children = [
                new Node
                {
                    Anchor = Fill, Size = (Home - 20, -56), X = -Home / 2 - 10,
                    Children = [new Ribbon("Settings", Theme.Coral) { Anchor = Top, Y = -74, Width = Width - 20 }, rows, bottomButton, VersionText],
                },
                new Button
                {
                    Name = "Close", Picture = Theme.Blue.Round, Icon = "ui/close", IconSize = 40, Size = (84, 84),
                    Anchor = TopRight, Position = (-26, -96), Click = CloseSetting,
                },
            ],
        };
        panel = new Node("Panel") { Anchor = Fill, Active = false, Children = [OverMask, content] };
    }

    private static float Outside => Home - Width - 80;
    private static ConfigRateDialog? RateConfig => Data.BusinessData?.ConfigData?.ConfigRateDialog;
    private static DialogType RateDialog => RateConfig is { IsFilterComment: true } ? DialogType.rate : DialogType.OldRateDialog;

    protected override void OnCreate() => Node.Add(panel);

    private static bool ShowsHelp() => Data.SourceData?.IsShowFaq != "false";
    private static void Open(DialogType dialog) => DialogController.instance?.ShowDialog(dialog);

    private static void OnClickShop()
    {
        StoreDialog.Open(StoreDialog.OpenSource.Setting, DialogShow.REPLACE_CURRENT);
    }

    private void OnClickSignOut()
    {
        if (PlayerFolder.IsGuest) PlayerFolder.SignOutGuest();
        else FBLogin.FBLogout();
        Refresh();
    }

    private static void OnClickRate() => Open(RateDialog);

    /// <summary>What there is to choose can have changed since it was seen last.</summary>
    private void Refresh()
    {
        foreach (var (row, isOffered) in offers) row.Active = isOffered();
        VersionText.Text = $"version {PlatformUtil.GetVersionName()}";
        SetWayOut();
    }

    private void SetWayOut()
    {
        var way = WayOut();
        bottomButton.Active = way is not null;
        if (way is not null) bottomButton.Text = way.Value.Text;
    }

    private static Row Switch(Picture icon, string text, Toggle toggle)
    {
        var row = Plate(new Row(), "ui/panel-blue", icon, text, Inside - 240);
        row.Add(toggle);
        return row;
    }

    private Button Entry(Picture icon, string text, Action click, Func<bool>? isOffered = null)
    {
        var row = new Button { Name = text, Picture = "ui/panel-cream", Size = (Inside, RowHeight), Click = click };
        row.Add(Plate(new Row(), null, icon, text, Inside - 160));
        offers.Add((row, isOffered ?? (static () => true)));
        return row;
    }

    private Button SignIn()
    {
        var row = Entry("ui/icon-wave", "Sign in", static () => Open(DialogType.FBSignIn),
            static () => !AppFacade.Instance.GetFaceBookManager.IsFacebookLoggedIn());
        row.Add(new LoginRewardBadge { Anchor = Right, X = -76 });
        return row;
    }

    /// <summary>In test builds only: the console, and at its side what orders the ads.</summary>
    private Button Tools()
    {
        var row = Entry("ui/icon-gear", "Tools", static () => Open(DialogType.ConsoleDialog), static () => !PlatformUtil.GetAppIsRelease(true));
        row.Add(new Button
        {
            Name = "TestAds", Picture = Theme.Blue.Small, Icon = "ui/video", IconSize = 34, Size = (110, 60),
            Anchor = Right, X = -72, Click = ADUtil.ShowTestTool,
        });
        return row;
    }

    private static Row Plate(Row row, Picture? plate, Picture icon, string text, float width)
    {
        (row.Picture, row.Size, row.Spacing, row.Padding, row.Align) = (plate, (Inside, RowHeight), 18, (20, 0), Left);
        row.Add(new Panel { Picture = icon, Size = (52, 52) });
        row.Add(new Label { Text = text, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (width, 50), MinTextSize = Theme.Small });
        return row;
    }
}
