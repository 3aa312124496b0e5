/*
 * Runs the game against the local service and checks the transfer of progress from the service's
 * state to the dialog and the uploaded totals. Some tests put canned responses in
 * LocalService.Faults under the TransferPaths, while the test of the totals stores an offer as a
 * document and lets the service answer. Most requests finish later, so the tests play on until a
 * callback or a property of the TransferManager shows the result. The page field feeds Options, so
 * a test has to set it before the stage is restarted.
 */
using Newtonsoft.Json.Linq;
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Transfer of the player's progress to another edition of the game, with a code.</summary>
public class TransferTests : GameTest
{
    /// <summary>Address of the page that the dialog leads to; empty if there is none.</summary>
    private string page = "";

    private static TransferManager Transfer => AppFacade.Instance.GetTransferManager;

    protected override StageOptions Options =>
        string.IsNullOrEmpty(page) ? base.Options : base.Options with { ContentFolder = PatchedContent.Create(DataFolder, "TransferPage", page) };

    /// <param name="state">State that the service returns: 0 for no transfer, 1 for an offer, 2 for a required transfer.</param>
    private static void StartWithState(int state) => StartGame(prepare: () =>
    {
        // The test that uses this never asks for the state itself, so the responses have to be in
        // place before the game does. ConfigId 3 is the value that the test later waits for in
        // Transfer.Section.
        Stage.Web.IsOffline = false;
        LocalService.Faults[TransferPaths.State] = Fault.RespondWith($$"""{"code":200,"ConfigId":3,"PopUp":{{state}}}""");
        LocalService.Faults[TransferPaths.Upload] = Fault.RespondWith("""{"code":200,"ChangeCode":"ABCDEFGH2345"}""");
    });

    [Fact]
    public void TransferIsNotOfferedByDefault()
    {
        StartOnline();
        // Stays null until the callback runs, which tells a missing answer from a failed upload.
        bool? uploaded = null;
        Transfer.UploadTransData(success => uploaded = success);
        PlayUntil(() => uploaded is not null);
        Assert.False(uploaded);
        Assert.Equal(0, Transfer.Section);
        Assert.Equal(0, Transfer.UpdateState);
        Assert.Equal("", Transfer.ExchangeCode);
        CUtils.CheckUploadPanel("Home");
        PlayFor(1);
        Assert.Null(CurrentDialog);
    }

    /// <summary>A required transfer takes the close button away, but only if there is a page on which the player can go on.</summary>
    [Theory]
    [InlineData(0, "", false, true)]
    [InlineData(1, "", true, true)]
    [InlineData(2, "", true, true)]
    [InlineData(1, "https://next.invalid", true, true)]
    [InlineData(2, "https://next.invalid", true, false)]
    public void StateFromTheServiceDecidesWhetherTheDialogOpensAndCloses(int state, string address, bool isShown, bool canClose)
    {
        // Options reads the page for a new stage, so the assignment comes before Restart.
        page = address;
        Restart();
        StartWithState(state);
        // Section becomes 3 even for state 0, which shows that the response has arrived before the
        // test checks that no dialog opens. The code is awaited only where a dialog is expected.
        PlayUntil(() => Transfer.Section == 3 && (!isShown || Transfer.ExchangeCode != ""));
        CUtils.CheckUploadPanel("Home");
        PlayFor(1);
        Assert.Equal(isShown, CurrentDialog is UploadDataDialog);

        if (!isShown) return;
        Assert.Equal("ABCDEFGH2345", ((Label)CurrentDialog!.Node.FindDeep("Code")!).Text);
        Assert.Equal(address != "", CurrentDialog.Node.FindDeep("Upload") is { Active: true });
        Assert.False(CurrentDialog.Node.FindDeep("Email") is { Active: true });
        Assert.Equal(canClose, CurrentDialog.Node.FindDeep("Close") is { Active: true });
        Tap(CurrentDialog.Node.FindDeep("Copy")!);
        Assert.Equal("ABCDEFGH2345", Stage.Input.Clipboard.Text);
        if (address != "")
        {
            Tap(CurrentDialog.Node.FindDeep("Upload")!);
            // Tests have no browser, so the game shows the address of the page.
            PlayUntil(static () => CurrentDialog is AddressDialog);
            // Closing the address brings the transfer dialog back as CurrentDialog, where the
            // Close button is looked up next.
            CurrentDialog.Close();
            PlayFor(1);
        }
        // State 2 with a page ends here, because it has no active Close button to tap.
        if (!canClose) return;
        Tap(CurrentDialog.Node.FindDeep("Close")!);
        PlayFor(1);
        Assert.Null(CurrentDialog);
    }

    /// <summary>The code leads to all that the player owns, including coins that are still being animated.</summary>
    [Fact]
    public void PlayerTakesEverythingToTheOtherEdition()
    {
        StartOnline();
        var isOffered = false;
        PlayerSecret.GetHeaders(headers =>
        {
            // The service derives the player's id from the authorization header, so a bare request
            // with the game's own header is enough to find the document for the offer.
            var playerId = LocalService.Players.GetPlayerId(new("GET", "/") { Authorization = headers[0].Value });
            LocalService.Documents.Set($"transfer/{playerId}", new { Code = "ABCDEFGH2345" });
            isOffered = true;
        });
        PlayUntil(() => isOffered);
        SetNewestLevel(20);
        Player.ScoreData.All_PlayerScore = 1500;
        Player.ShopData.PurchaserSucceed("quillet.coins.1", price: 4.99f);
        Player.CurrencyData.ReplaceBalance(700);
        // Pending coins count as owned: 700 + 30 gives the 730 expected below.
        Player.CurrencyData.AddPending(30);
        Player.SkillData.NormalHintRemainCount = 4;
        Player.SkillData.SpecificHintRemainCount = 5;
        Player.SkillData.MultiHintRemainCount = 6;
        CUtils.DailyChallengeStarts = 9;

        Transfer.UploadTransData();
        PlayUntil(static () => Transfer.ExchangeCode == "ABCDEFGH2345");
        // The lookup takes two steps: the document of the code holds a Key, and that key names the
        // document with the totals.
        var reference = LocalService.Documents.Get<JObject>("transfercode/ABCDEFGH2345")!;
        var totals = LocalService.Documents.Get<JObject>($"{reference["Key"]}")!["Totals"]!;
        // The order of the totals matters too, as sequences are compared. The price of 4.99 is
        // expected as 5, and the cast to int rounds rather than truncates.
        Assert.Equal(
            [("Coin", 730), ("Hint1", 4), ("Hint2", 5), ("Hint3", 6), ("Word", 0), ("SubWord", 1), ("Level", 7), ("Score", 1500), ("Pay", 5), ("Star", 9)],
            totals.Children<JProperty>().Where(static total => total.Name != "PlayerTag").Select(static total => (total.Name, (int)total.Value)));
    }

    /// <summary>
    /// A property is evaluated on access, so it can stand above the dictionary; a static field here
    /// would be initialized first and find null.
    /// </summary>
    public static TheoryData<string> FaultNames => [.. faults.Keys];
    /// <summary>
    /// "refused" is readable JSON whose own code reports the failure, unlike the HTTP status 500.
    /// </summary>
    private static readonly Dictionary<string, Fault> faults =
        new() { ["500"] = Fault.Status(500), ["garbage"] = Fault.Garbage, ["refused"] = Fault.RespondWith("""{"code":403,"ChangeCode":""}""") };

    [Theory, MemberData(nameof(FaultNames))]
    public void UploadFailsWithAnErrorOrAnUnreadableResponse(string fault)
    {
        StartOnline();
        // Set after the start, so that only the upload fails and the game is already online.
        LocalService.Faults[TransferPaths.Upload] = faults[fault];
        bool? uploaded = null;
        Transfer.UploadTransData(success => uploaded = success);
        PlayUntil(() => uploaded is not null);
        Assert.False(uploaded);
        Assert.Equal("", Transfer.ExchangeCode);
    }
}
