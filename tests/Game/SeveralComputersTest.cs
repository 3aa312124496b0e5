using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Base of tests that play on several computers in turn, with one service for all.</summary>
public abstract class SeveralComputersTest : GameTest
{
    private readonly List<GameService> services = [];

    protected SeveralComputersTest()
    {
        Service = CreateService();
        SwitchComputer("desk");
    }

    /// <summary>Answers all requests of the game, whatever <see cref="ServiceUrl"/> is.</summary>
    protected GameService Service { get; set; }

    protected string ServiceUrl { get; set; } = "http://common.invalid";

    /// <summary>Name of the computer on which the game runs at present.</summary>
    protected string Computer { get; private set; } = "desk";

    /// <summary>Each computer has a data folder and a seed of its own. With equal seeds they would create the same ids.</summary>
    protected override StageOptions Options => base.Options with
    {
        DataFolder = PlayerFolder.GetCurrent(Directory.CreateDirectory(Path.Combine(DataFolder, Computer)).FullName),
        Seed = Computer.Sum(static letter => letter),
    };

    protected static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;

    /// <summary>Creates a service with an empty store. It is disposed at the end of the test.</summary>
    protected GameService CreateService()
    {
        services.Add(new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow }));
        return services[^1];
    }

    /// <summary>
    /// Closes the game, and starts it on another computer, or on the same one again. A computer without progress takes over the player's saved game by itself,
    /// and then returns to the title, which closes dialogs.
    /// </summary>
    /// <param name="offline">Whether that computer can't reach the service.</param>
    protected void SwitchComputer(string computer, bool offline = false)
    {
        Stage.Close();
        Computer = computer;
        OpenStage();
        StartGame(prepare: () =>
        {
            Stage.Web.Serve(new Uri(ServiceUrl).Host, (request, cancellation) => Service.Send(request, cancellation));
            Stage.Web.IsOffline = offline;
        }, service: ServiceUrl);
        WaitForSync();
    }

    /// <summary>Waits for the requests that every start sends. Otherwise their responses could arrive in any order with later ones.</summary>
    protected static void WaitForSync()
    {
        PlayUntil(static () => !Saves.HasPendingRequests);
        PlayFor(0.5f);
        PlayUntil(static () => !Saves.HasPendingRequests);
    }

    protected static void SetProgress(int level, int score, int coins, int hints)
    {
        SetNewestLevel(level);
        Player.ScoreData.All_PlayerScore = score;
        Player.CurrencyData.SetBalance(coins);
        Player.SkillData.NormalHintRemainCount = hints;
    }

    /// <summary>Sends the save to the service, as after a won level, and waits for the response.</summary>
    protected static void SyncAfterWin()
    {
        PlayUntil(static () => !Saves.HasPendingRequests);
        Saves.OnCompleteLevel();
        PlayUntil(static () => !Saves.HasPendingRequests);
    }

    protected static string SignIn(string name)
    {
        AppFacade.Instance.GetFaceBookManager.OnLoginClick(new(name, "avatar_2"));
        PlayUntil(static () => CurrentDialog is FBLoginGiftDialog);
        CurrentDialog!.Close();
        PlayFor(1);
        return CreatePassphrase();
    }

    protected static string CreatePassphrase()
    {
        string? words = null;
        ServiceClient.Send<Passphrase>(ComputerPaths.NewPassphrase, new { }, answer => words = answer!.Text);
        PlayUntil(() => words is not null);
        return PassphraseDialog.StoredPassphrase = words!;
    }

    /// <summary>
    /// Enters a passphrase. If this computer has a game already, a dialog asks whose game that is. If not, it takes over the player's saved game when the
    /// service responds, and then returns to the title, which closes dialogs.
    /// </summary>
    /// <param name="isMine">Whether to answer that it is the player's own game.</param>
    protected static void EnterPassphrase(string words, bool isMine = true)
    {
        Dialogs.Open(new JoinDialog());
        PlayFor(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = words;
        Tap(CurrentDialog.Node.FindDeep("Join")!);
        PlayFor(1);
        if (CurrentDialog is WhoseGameDialog dialog) Tap(dialog.Node.FindDeep(isMine ? "Mine" : "Theirs")!);
    }

    /// <summary>Enters a passphrase as a guest at the computer "family", and waits until the guest's saved game is there.</summary>
    /// <param name="level">The newest level of the guest's game.</param>
    protected void EnterAsGuest(string passphrase, int level)
    {
        EnterPassphrase(passphrase, isMine: false);
        PlayUntil(static () => Stage.IsQuitting);
        SwitchComputer("family");
        PlayUntil(() => Player.LevelData.CurrentAbsUnlockLevel == level);
    }

    /// <summary>
    /// Opens the tip that another save is available. A level opens it by itself when its letters are in place, which can be before or after
    /// this call on a busy computer.
    /// </summary>
    protected static void ShowChoiceTip()
    {
        Saves.TryOfferChoice();
        PlayUntil(static () => CurrentDialog is TipSyncDataChooseDialog { isAnimPlaying: false });
    }

    protected static void PressButton(string name)
    {
        PlayUntil(() => CurrentDialog is { isAnimPlaying: false } open && open.Node.FindDeep(name) is not null);
        Tap(CurrentDialog!.Node.FindDeep(name)!);
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var service in services) service.Dispose();
        GC.SuppressFinalize(this);
    }
}
