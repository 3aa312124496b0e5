using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>When the player is asked or given something, and that each of it comes once.</summary>
public class EngagementTests : GameTest
{
    public EngagementTests() => StartGame(prepare: static () => Stage.Web.Offline = false);

    private static DataManager Player => AppFacade.Instance.GetDataManager;
    private static Dialog? Current => DialogController.instance?.current;
    private static int Coins => Player.CurrencyData.CurrentBalance;
    private static EmailGatherManager Mail => AppFacade.Instance.GetEmailGatherManager;

    private static string Enter(string code)
    {
        string? said = null;
        Mail.GetCodeGift(code, coins => said = $"{coins}", error => said = error);
        PlayUntil(() => said is not null);
        return said!;
    }

    [Fact]
    public void EnterHandsInAMissingWordThatIsLongEnough()
    {
        DialogController.instance!.ShowDialog(DialogType.BonusWordMissingDialog);
        PlayFor(1);
        foreach (var (typed, next) in new[] { ("pl", typeof(BonusWordMissingWordDialog)), ("ply", typeof(BonusWordMissingResultDialog)) })
        {
            var field = Current!.Node.FindDeep<TextField>()!;
            field.Focus();
            field.Text = typed;
            Stage.Input.KeyDown(Key.Enter);
            PlayFor(1);
            Assert.IsType(next, Current);
        }
    }

    [Fact]
    public void ACodeWhoseAnswerGotLostPaysTheNextTime()
    {
        var (coins, worth) = (Coins, (int)JObject.Parse(File.ReadAllText(ServiceConnection.LocalService!.GetContentPath("codes.json")))["WELCOME"]!["Coins"]!);
        ServiceConnection.LocalService.Faults[CodePaths.CheckCode] = Fault.ResponseLost;
        Assert.Equal("No answer. Try again later.", Enter("WELCOME"));
        ServiceConnection.LocalService.Faults.Clear();
        Assert.Equal($"{worth}", Enter("welcome"));
        Assert.Equal("You've already used this code.", Enter("WELCOME"));
        Assert.Equal("Please enter a code.", Enter("W"));
        Assert.Equal(coins + worth, Coins);
    }

    /// <summary>A fault in the table of codes takes nothing from the player, who gets the coins when it is mended.</summary>
    [Fact]
    public void ACodeWorthLessThanACoinBringsNothing()
    {
        var content = Directory.CreateDirectory(Path.Combine(Stage.DataFolder, "codes")).FullName;
        using var service = new GameService(new() { ContentFolder = content });
        Stage.Web.Serve(new Uri(ServiceConnection.Address).Host, service.Send);
        var coins = Coins;
        foreach (var (worth, said) in new[] { (-5, "No answer. Try again later."), (0, "No answer. Try again later."), (40, "40") })
        {
            File.WriteAllText(Path.Combine(content, "codes.json"), $$"""{ "MISTAKE": { "Coins": {{worth}}, "From": "2026-01-01", "Until": "2100-01-01" } }""");
            Assert.Equal(said, Enter("MISTAKE"));
        }
        Assert.Equal(coins + 40, Coins);
    }

    [Theory]
    [InlineData("a.b-c@mail.example.org", true)]
    [InlineData("me@[1.2.3.4]", true)]
    [InlineData("me@example", false)]
    [InlineData("me @example.org", false)]
    [InlineData("", false)]
    public void AnAddressIsRecognised(string text, bool good) => Assert.Equal(good, MailGiftDialog.CheckEMailValidly(text));

    [Fact]
    public void AnAddressPaysOnceAndCanBeRemoved()
    {
        // Who plays alone gets no mail, and isn't asked for an address.
        Mail.ShowPanel();
        PlayFor(1);
        Assert.IsType<MailCodeDialog>(Current);
        Current!.Close();
        PlayFor(1);
        var coins = Coins;
        for (var i = 0; i < 2; i++)
        {
            DialogController.instance!.ShowDialog(DialogType.EmailGiftDialog);
            PlayFor(1);
            foreach (var field in Current!.Node.Children.SelectMany(static part => part.Children).OfType<TextField>()) field.Text = "ann@example.org";
            Tap(Current.Node.FindDeep("Confirm")!);
            PlayFor(1);
            Assert.Equal(("ann@example.org", coins + Mail.GetRewardCoins()), (Mail.UserEmail, Coins));
            Current?.Close();
            PlayFor(1);
            Mail.RemoveUserEmail(static removed => Assert.True(removed));
            Assert.Equal("", Mail.UserEmail);
        }
        // What a frame removes is gone from the disk with its end.
        PlayFor(1);
        foreach (var file in Directory.GetFiles(Stage.DataFolder, "*", SearchOption.AllDirectories).Where(static file => !file.EndsWith(".lock")))
        {
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), System.Text.Encoding.Latin1);
            Assert.DoesNotContain("ann@example.org", reader.ReadToEnd());
        }
    }

    [Fact]
    public void AnAddressIsEnteredWithoutThePointer()
    {
        DialogController.instance!.ShowDialog(DialogType.EmailGiftDialog);
        PlayFor(1);
        for (var i = 0; i < 2; i++)
        {
            Stage.Input.Type("ann@example.org");
            Stage.Input.KeyDown(Key.Enter);
            PlayFor(0.1f);
        }
        Assert.Equal("ann@example.org", Mail.UserEmail);
    }

    [Theory, InlineData(2), InlineData(5)]
    public void AnyRatingBringsTheCoinsOnce(int stars)
    {
        var business = AppFacade.Instance.GetDataManager.BusinessData;
        PlayUntil(() => business.RequestTextState >= RequestState.RequestSuccess);
        var (coins, worth) = (Coins, business.ConfigData.ConfigRateDialog!.RewardCoin);
        for (var time = 0; time < 2; time++)
        {
            DialogController.instance!.ShowDialog(DialogType.rate);
            PlayFor(1);
            Tap(Current!.Node.FindDeep($"Star{stars}")!);
            Tap(Current.Node.FindDeep("Rate")!);
            PlayFor(1);
            for (var open = 0; Current is not null && open < 3; open++)
            {
                Current.Close();
                PlayFor(1);
            }
        }
        Assert.Equal(coins + worth, Coins);
    }

    /// <summary>Over 21 gifts, where reminders are blocked, allowed, or nobody was asked; and where the player wants none.</summary>
    [Theory]
    [InlineData(0, false, "1 PushDailyGift, 2 PushDisAbleDialog, 7 PushDisAbleDialog, 14 PushDisAbleDialog, 21 PushDisAbleDialog")]
    [InlineData(1, false, "")]
    [InlineData(1, true, "1 PushDialog, 2 PushDialog, 7 PushDialog, 14 PushDialog, 21 PushDialog")]
    [InlineData(2, false, "1 PushDialog, 2 PushDialog, 7 PushDialog, 14 PushDialog, 21 PushDialog")]
    public void SomeGiftsAskAboutReminders(int state, bool disabled, string questions)
    {
        UPlayerPrefs.SetInt(PrefKeys.NotificationState, state);
        LocalNotification.IsDisabled = disabled;
        var asked = new List<string>();
        for (var gift = 1; gift <= 21; gift++)
        {
            var manager = AppFacade.Instance.PushNotificationManager;
            manager.SignFinishedOpenPushDialog();
            if (manager.PendingDialog is null) continue;
            manager.ShowPendingDialog();
            asked.Add($"{gift} {Current!.dialogType}");
            PlayFor(1);
            // By each way out that leaves things as they are.
            if (gift % 2 == 0) Tap(Current.Node.FindDeep("No")!);
            else AppFacade.Instance.GetKeyEventManager.onBackPressed();
            PlayFor(1);
            Assert.Null(Current);
        }
        Assert.Equal(questions, string.Join(", ", asked));
    }

    /// <summary>By each button, the cross and Escape. Only "Yes" changes anything.</summary>
    [Theory]
    [InlineData(DialogType.PushDialog, 2)]
    [InlineData(DialogType.PushDisAbleDialog, 0)]
    [InlineData(DialogType.PushContinueDialog, 0)]
    [InlineData(DialogType.PushDailyGift, 0)]
    [InlineData(DialogType.PushDailyChallenge, 0)]
    [InlineData(DialogType.PushLevelGift, 0)]
    [InlineData(DialogType.PushFullStaff, 0)]
    [InlineData(DialogType.PushParStaff, 0)]
    public void EachWayOutOfAQuestionLeavesTheMapFree(DialogType question, int state)
    {
        AppFacade.Instance.GetSceneLoadManager.LoadScene(SceneNames.Map);
        PlayUntil(static () => MapWorld.main?.currentLevel is not null);
        PlayFor(3);
        Assert.True(IsFree());
        foreach (var way in new[] { "No", "Yes", "Close", "Escape" })
        {
            UPlayerPrefs.SetInt(PrefKeys.NotificationState, state);
            LocalNotification.IsDisabled = true;
            DialogController.instance!.ShowDialog(question);
            PlayFor(1);
            Assert.Equal((question, false), (Current!.dialogType, IsFree()));
            if (way == "Escape") AppFacade.Instance.GetKeyEventManager.onBackPressed();
            else Tap(Current.Node.FindDeep(way)!);
            PlayFor(1);
            Assert.True(Current is null && IsFree(), way);
            Assert.Equal(way == "Yes" ? (1, false) : (state, true), (LocalNotification.GetNotificationState(), LocalNotification.IsDisabled));
        }

        // Whether a tap would reach the newest level.
        static bool IsFree() => MapWorld.main!.currentLevel!.Node is var level && Picking.FrontMost(Picking.LocalToScreen(level, level.Rect.Center)) is { } front
            && (front == level || front.Path.StartsWith($"{level.Path}/", StringComparison.Ordinal));
    }

    [Fact]
    public void FiveWinsOnOneDayBringABox()
    {
        Stage.Clock.SetNow(new(2026, 5, 1, 8, 0, 0, TimeSpan.Zero));
        for (var i = 0; i < 4; i++) DailyGiftButton.CountWin();
        Assert.False(DailyGiftButton.IsAvailable);
        DailyGiftButton.CountWin();
        Assert.True(DailyGiftButton.IsAvailable);
        var coins = Coins;
        ((DailyGiftButton)DailyGiftButton.Create().Components[0]).Open();
        Assert.True(Coins == coins + DailyGiftButton.Coins || Current is DailyRewardCostLessDialog);
        DailyGiftButton.CountWin();
        Assert.False(DailyGiftButton.IsAvailable);
        // The wins of yesterday count no more.
        Stage.Clock.SetNow(new(2026, 5, 2, 8, 0, 0, TimeSpan.Zero));
        for (var i = 0; i < 4; i++) DailyGiftButton.CountWin();
        Assert.False(DailyGiftButton.IsAvailable);
        DailyGiftButton.CountWin();
        // The map may be open at midnight.
        Stage.Clock.SetNow(new(2026, 5, 3, 0, 1, 0, TimeSpan.Zero));
        Assert.True(DailyGiftButton.IsAvailable);
    }

    /// <summary>The box leaps first, and the back key could come between.</summary>
    [Fact]
    public void WhoOpensTheBoxSeesWhatIsInIt()
    {
        for (var i = 0; i < 5; i++) DailyGiftButton.CountWin();
        Stage.World.Add(DailyGiftButton.Create());
        DailyRewardDialog.ShowPopup();
        PlayFor(1);
        Tap(Current!.Node.FindDeep("Open")!);
        PlayFor(0.1f);
        AppFacade.Instance.GetKeyEventManager.onBackPressed();
        PlayFor(1.5f);
        Assert.False(DailyGiftButton.IsAvailable);
        Assert.IsType<GiftDialog>(Current, exactMatch: false);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(10, true)]
    [InlineData(-365, false)]
    public void WhoWasAwayIsWelcomed(int days, bool welcomed)
    {
        Player.PlayerData.LoginDays = 4;
        var now = Stage.Clock.Now;
        BackDialog.CheckAbsence(now.AddDays(-days), now);
        Assert.Equal(welcomed, BackDialog.IsDue);
    }
}
