using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Taking the totals to another edition of the game.</summary>
public class TransferTests : GameTest
{
    private string page = "";

    private static GameService Service => ServiceConnection.LocalService!;
    private static TransferManager Transfer => AppFacade.Instance.GetTransferManager;
    private static Dialog? Current => DialogController.instance?.current;

    protected override StageOptions Options =>
        string.IsNullOrEmpty(page) ? base.Options : base.Options with { ContentFolder = PatchedContent.Create(DataFolder, "TransferPage", page) };

    /// <param name="state">What the service says of this player from the first question on; as it ships if left out.</param>
    private static void Begin(int? state = null) => StartGame(prepare: () =>
    {
        Stage.Web.Offline = false;
        if (state is null) return;
        Service.Faults[TransferPaths.State] = Fault.RespondWith($$"""{"code":200,"ConfigId":3,"PopUp":{{state}}}""");
        Service.Faults[TransferPaths.Upload] = Fault.RespondWith("""{"code":200,"ChangeCode":"ABCDEFGH2345"}""");
    });

    [Fact]
    public void NobodyIsOfferedOneAsShipped()
    {
        Begin();
        bool? uploaded = null;
        Transfer.UploadTransData(good => uploaded = good);
        PlayUntil(() => uploaded is not null);
        Assert.Equal((false, 0, 0, ""), (uploaded, Transfer.Section, Transfer.UpdateState, Transfer.ExchangeCode));
        CUtils.CheckUploadPanel("Home");
        PlayFor(1);
        Assert.Null(Current);
    }

    /// <summary>Without a page to go to nobody is shut in.</summary>
    [Theory]
    [InlineData(0, "", false, true)]
    [InlineData(1, "", true, true)]
    [InlineData(2, "", true, true)]
    [InlineData(1, "https://next.invalid", true, true)]
    [InlineData(2, "https://next.invalid", true, false)]
    public void TheStateDecides(int state, string at, bool shows, bool closes)
    {
        page = at;
        Restart();
        Begin(state);
        PlayUntil(() => Transfer.Section == 3 && (!shows || Transfer.ExchangeCode != ""));
        CUtils.CheckUploadPanel("Home");
        PlayFor(1);
        Assert.Equal(shows, Current is UploadDataDialog);
        if (!shows) return;
        Assert.Equal("ABCDEFGH2345", ((Label)Current!.Node.FindDeep("Code")!).Text);
        Assert.Equal((at != "", false), (Current.Node.FindDeep("Upload") is { Active: true }, Current.Node.FindDeep("Email") is { Active: true }));
        Assert.Equal(closes, Current.Node.FindDeep("Close") is { Active: true });
        Tap(Current.Node.FindDeep("Copy")!);
        Assert.Equal("ABCDEFGH2345", Stage.Input.Clipboard.Text);
    }

    public static TheoryData<string> Names => [.. Ways.Keys];
    private static readonly Dictionary<string, Fault> Ways =
        new() { ["500"] = Fault.Status(500), ["garbage"] = Fault.Garbage, ["refused"] = Fault.RespondWith("""{"code":403,"ChangeCode":""}""") };

    [Theory, MemberData(nameof(Names))]
    public void WhatCantBeReadHasFailed(string fault)
    {
        Begin();
        Service.Faults[TransferPaths.Upload] = Ways[fault];
        bool? good = null;
        Transfer.UploadTransData(answer => good = answer);
        PlayUntil(() => good is not null);
        Assert.Equal((false, ""), (good, Transfer.ExchangeCode));
    }
}
