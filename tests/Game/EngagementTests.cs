using System.Text;
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Gift codes, e-mail addresses, ratings, reminders and daily boxes: when they are offered, and that each pays once.</summary>
public class EngagementTests : GameTest
{
    public EngagementTests() => StartOnline();

    private static int Coins => Player.CurrencyData.CurrentBalance;
    private static EmailGatherManager Mail => AppFacade.Instance.GetEmailGatherManager;

    /// <summary>Redeems a gift code, and returns the coins it gave or the error message.</summary>
    private static string RedeemCode(string code)
    {
        string? result = null;
        Mail.GetCodeGift(code, coins => result = $"{coins}", error => result = error);
        PlayUntil(() => result is not null);
        // The dialog that blocks the screen closes with the response.
        PlayFor(0.5f);
        Assert.Null(CurrentDialog);
        return result!;
    }

    [Fact]
    public void EnterKeySubmitsAMissingWordOfThreeLetters()
    {
        Dialogs.ShowDialog(DialogType.BonusWordMissingDialog);
        PlayFor(1);
        foreach (var (text, nextDialog) in new[] { ("pl", typeof(BonusWordMissingWordDialog)), ("ply", typeof(BonusWordMissingResultDialog)) })
        {
            var field = CurrentDialog!.Node.FindDeep<TextField>()!;
            field.Focus();
            field.Text = text;
            Stage.Input.KeyDown(Key.Enter);
            PlayFor(1);
            Assert.IsType(nextDialog, CurrentDialog);
        }
    }

    [Fact]
    public void CodePaysOnceEvenIfTheFirstResponseIsLost()
    {
        var coins = Coins;
        var codes = JObject.Parse(File.ReadAllText(LocalService.Content.GetPath("codes.json")));
        var codeCoins = (int)codes["WELCOME"]!["Coins"]!;
        LocalService.Faults[CodePaths.CheckCode] = Fault.ResponseLost;
        Assert.Equal("No answer. Try again later.", RedeemCode("WELCOME"));
        LocalService.Faults.Clear();
        Assert.Equal($"{codeCoins}", RedeemCode("welcome"));
        Assert.Equal("You've already used this code.", RedeemCode("WELCOME"));
        Assert.Equal("Please enter a code.", RedeemCode("W"));
        Assert.Equal(coins + codeCoins, Coins);
    }

    /// <summary>A wrong amount in codes.json takes no coins from the player. The code can still be redeemed after the file was corrected.</summary>
    [Fact]
    public void CodeWithAnInvalidAmountIsNotRedeemed()
    {
        var content = Directory.CreateDirectory(Path.Combine(Stage.DataFolder, "codes")).FullName;
        using var service = new GameService(new() { ContentFolder = content });
        Stage.Web.Serve(new Uri(ServiceConnection.Address).Host, service.Send);
        var coins = Coins;
        foreach (var (codeCoins, result) in new[] { (-5, "No answer. Try again later."), (0, "No answer. Try again later."), (40, "40") })
        {
            File.WriteAllText(Path.Combine(content, "codes.json"),
                $$"""{ "MISTAKE": { "Coins": {{codeCoins}}, "From": "2026-01-01", "Until": "2100-01-01" } }""");
            Assert.Equal(result, RedeemCode("MISTAKE"));
        }
        Assert.Equal(coins + 40, Coins);
    }

    [Theory]
    [InlineData("a.b-c@mail.example.org", true)]
    [InlineData("me+games@example.org", true)]
    [InlineData("me@[1.2.3.4]", true)]
    [InlineData("me@example", false)]
    [InlineData("me @example.org", false)]
    [InlineData("", false)]
    public void EmailAddressesAreValidated(string address, bool isValid) => Assert.Equal(isValid, MailGiftDialog.IsValidAddress(address));

    [Fact]
    public void EmailAddressPaysOnceAndIsDeletedCompletely()
    {
        // Without a server the game can't send mail, so the panel only offers to enter a code.
        Mail.ShowPanel();
        PlayFor(1);
        Assert.IsType<MailCodeDialog>(CurrentDialog);
        CurrentDialog!.Close();
        PlayFor(1);
        var coins = Coins;
        for (var i = 0; i < 2; i++)
        {
            Dialogs.ShowDialog(DialogType.EmailGiftDialog);
            PlayFor(1);
            foreach (var field in CurrentDialog!.Node.Children.SelectMany(static part => part.Children).OfType<TextField>()) field.Text = "ann@example.org";
            Tap(CurrentDialog.Node.FindDeep("Confirm")!);
            PlayFor(1);
            Assert.Equal("ann@example.org", Mail.UserEmail);
            Assert.Equal(coins + Mail.GetRewardCoins(), Coins);
            CurrentDialog?.Close();
            PlayFor(1);
            Mail.RemoveUserEmail(static removed => Assert.True(removed));
            Assert.Equal("", Mail.UserEmail);
        }

        // Values that were removed are gone from the disk at the end of the frame.
        PlayFor(1);
        foreach (var file in Directory.GetFiles(Stage.DataFolder, "*", SearchOption.AllDirectories).Where(static file => !file.EndsWith(".lock")))
        {
            using var reader = new StreamReader(new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
            Assert.DoesNotContain("ann@example.org", reader.ReadToEnd());
        }
    }

    [Fact]
    public void EmailAddressCanBeEnteredWithTheKeyboardAlone()
    {
        Dialogs.ShowDialog(DialogType.EmailGiftDialog);
        PlayFor(1);
        for (var i = 0; i < 2; i++)
        {
            Stage.Input.Type("ann@example.org");
            Stage.Input.KeyDown(Key.Enter);
            PlayFor(0.1f);
        }
        Assert.Equal("ann@example.org", Mail.UserEmail);
    }

    /// <summary>A service for several players sends the codes by e-mail. It deletes the address when the player removes it.</summary>
    [Fact]
    public void SharedServiceKeepsTheAddressUntilThePlayerRemovesIt()
    {
        using var service = new GameService(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow });
        Restart();
        StartGame(prepare: () =>
        {
            Stage.Web.Serve("common.invalid", service.Send);
            Stage.Web.IsOffline = false;
        }, service: "http://common.invalid");
        Mail.SetUserEmail("ann@example.org");
        PlayUntil(() => service.Documents.GetByPrefix<object>("email/").Count == 1);
        Mail.RemoveUserEmail(static removed => Assert.True(removed));
        PlayUntil(static () => Mail.UserEmail == "");
        Assert.Empty(service.Documents.GetByPrefix<object>("email/"));
    }

    [Theory, InlineData(2), InlineData(5)]
    public void AnyRatingPaysTheCoinsOnce(int stars)
    {
        var business = Player.BusinessData;
        PlayUntil(() => business.RequestTextState >= RequestState.RequestSuccess);
        var coins = Coins;
        var ratingCoins = business.ConfigData.ConfigRateDialog!.RewardCoin;
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Dialogs.ShowDialog(DialogType.RateDialog);
            PlayFor(1);
            Tap(CurrentDialog!.Node.FindDeep($"Star{stars}")!);
            // The dialog's own node has the same name as its button.
            Tap(CurrentDialog.Node.FindDeep<Card>()!.FindDeep("Rate")!);
            PlayFor(1);
            // Closes the dialogs that follow the rating.
            for (var closed = 0; CurrentDialog is not null && closed < 3; closed++)
            {
                CurrentDialog.Close();
                PlayFor(1);
            }
        }
        Assert.Equal(coins + ratingCoins, Coins);
    }

    /// <summary>The dialogs that open after 21 daily gifts, each with the number of its gift.</summary>
    /// <param name="state">0 if the computer blocks reminders, 1 if it allows them, 2 if it hasn't asked the player yet.</param>
    /// <param name="isDisabled">Whether the player has switched reminders off in the game.</param>
    [Theory]
    [InlineData(0, false, "1 PushDailyGift, 2 PushDisAbleDialog, 7 PushDisAbleDialog, 14 PushDisAbleDialog, 21 PushDisAbleDialog")]
    [InlineData(1, false, "")]
    [InlineData(1, true, "1 PushDialog, 2 PushDialog, 7 PushDialog, 14 PushDialog, 21 PushDialog")]
    [InlineData(2, false, "1 PushDialog, 2 PushDialog, 7 PushDialog, 14 PushDialog, 21 PushDialog")]
    public void CertainDailyGiftsOfferReminders(int state, bool isDisabled, string expectedDialogs)
    {
        UPlayerPrefs.SetInt(PrefKeys.NotificationState, state);
        LocalNotification.IsDisabled = isDisabled;
        var dialogs = new List<string>();
        for (var gift = 1; gift <= 21; gift++)
        {
            var manager = AppFacade.Instance.PushNotificationManager;
            manager.SignFinishedOpenPushDialog();
            if (manager.PendingDialog is null) continue;
            manager.ShowPendingDialog();
            dialogs.Add($"{gift} {CurrentDialog!.dialogType}");
            PlayFor(1);
            // Alternates between the ways to decline.
            if (gift % 2 == 0) Tap(CurrentDialog.Node.FindDeep("No")!);
            else AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
            PlayFor(1);
            Assert.Null(CurrentDialog);
        }
        Assert.Equal(expectedDialogs, string.Join(", ", dialogs));
    }

    /// <summary>Closes each dialog about reminders with "No", "Yes", the close button and Escape. Only "Yes" changes a setting.</summary>
    [Theory]
    [InlineData(DialogType.PushDialog, 2)]
    [InlineData(DialogType.PushDisAbleDialog, 0)]
    [InlineData(DialogType.PushContinueDialog, 0)]
    [InlineData(DialogType.PushDailyGift, 0)]
    [InlineData(DialogType.PushDailyChallenge, 0)]
    [InlineData(DialogType.PushLevelGift, 0)]
    [InlineData(DialogType.PushFullStaff, 0)]
    [InlineData(DialogType.PushParStaff, 0)]
    public void MapIsFreeAgainAfterAReminderDialogWasClosed(DialogType dialog, int state)
    {
        OpenMap();
        PlayFor(3);
        Assert.True(IsMapFree());
        foreach (var button in new[] { "No", "Yes", "Close", "Escape" })
        {
            UPlayerPrefs.SetInt(PrefKeys.NotificationState, state);
            LocalNotification.IsDisabled = true;
            Dialogs.ShowDialog(dialog);
            PlayFor(1);
            Assert.Equal(dialog, CurrentDialog!.dialogType);
            Assert.False(IsMapFree());
            if (button == "Escape") AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
            else Tap(CurrentDialog.Node.FindDeep(button)!);
            PlayFor(1);
            Assert.True(CurrentDialog is null && IsMapFree(), button);
            Assert.Equal(button == "Yes" ? 1 : state, LocalNotification.GetNotificationState());
            Assert.Equal(button != "Yes", LocalNotification.IsDisabled);
        }

        // Whether a tap on the newest level would reach it.
        static bool IsMapFree()
        {
            var level = MapWorld.Main!.currentLevel!.Node;
            var front = Picking.FindFrontMost(Picking.LocalToScreen(level, level.Rect.Center));
            return front is not null && (front == level || front.Path.StartsWith($"{level.Path}/", StringComparison.Ordinal));
        }
    }

    [Fact]
    public void FiveWinsOnOneDayUnlockTheDailyBox()
    {
        Stage.Clock.SetNow(new(2026, 5, 1, 8, 0, 0, TimeSpan.Zero));
        for (var i = 0; i < 4; i++) DailyBox.CountWin();
        Assert.False(DailyBox.IsAvailable);
        DailyBox.CountWin();
        Assert.True(DailyBox.IsAvailable);

        var coins = Coins;
        ((DailyGiftButton)DailyGiftButton.Create().Components[0]).Open();
        var isHalfPrice = CurrentDialog is DailyRewardCostLessDialog;
        Assert.Equal(isHalfPrice, Player.SkillData.IsHintHalfTime());
        Assert.Equal(isHalfPrice ? coins : coins + DailyBox.Coins, Coins);
        DailyBox.CountWin();
        Assert.False(DailyBox.IsAvailable);

        // Wins of the day before don't count.
        Stage.Clock.SetNow(new(2026, 5, 2, 8, 0, 0, TimeSpan.Zero));
        for (var i = 0; i < 4; i++) DailyBox.CountWin();
        Assert.False(DailyBox.IsAvailable);
        DailyBox.CountWin();
        // A box that was earned stays after midnight, and can be opened once.
        Stage.Clock.SetNow(new(2026, 5, 3, 0, 1, 0, TimeSpan.Zero));
        Assert.True(DailyBox.IsAvailable);
        DailyBox.Open();
        Assert.False(DailyBox.IsAvailable);
    }

    /// <summary>The back key during the animation of the box must not keep its content from being shown.</summary>
    [Fact]
    public void OpenedBoxShowsItsContentDespiteTheBackKey()
    {
        for (var i = 0; i < 5; i++) DailyBox.CountWin();
        Stage.World.Add(DailyGiftButton.Create());
        DailyRewardDialog.ShowPopup();
        PlayFor(1);
        Tap(CurrentDialog!.Node.FindDeep("Open")!);
        PlayFor(0.1f);
        AppFacade.Instance.GetKeyEventManager.NotifyBackPressed();
        PlayFor(1.5f);
        Assert.False(DailyBox.IsAvailable);
        Assert.IsType<GiftDialog>(CurrentDialog, exactMatch: false);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(10, true)]
    [InlineData(-365, false)]
    public void PlayerIsWelcomedBackAfterThreeDays(int days, bool isWelcomed)
    {
        Player.PlayerData.LoginDays = 4;
        var now = Stage.Clock.Now;
        BackDialog.CheckAbsence(now.AddDays(-days), now);
        Assert.Equal(isWelcomed, BackDialog.IsDue);
        if (!isWelcomed) return;
        var coins = Coins;
        OpenMap();
        PlayUntil(static () => CurrentDialog is BackDialog);
        Assert.False(BackDialog.IsDue);
        Assert.Equal(coins + 100, Coins);
    }
}
