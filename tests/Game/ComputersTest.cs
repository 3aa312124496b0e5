using Quillet.Service;

namespace Quillet.Tests;

/// <summary>Several computers at one service, played in turn.</summary>
public abstract class ComputersTest : GameTest
{
    private readonly List<GameService> services = [];

    protected ComputersTest()
    {
        Service = CreateService();
        SwitchComputer("desk");
    }

    /// <summary>Who is asked, whatever the address.</summary>
    protected GameService Service { get; set; }
    protected string ServiceUrl { get; set; } = "http://common.invalid";
    /// <summary>The computer at which somebody plays.</summary>
    protected string Computer { get; private set; } = "desk";

    /// <summary>Two computers don't draw the same ids.</summary>
    protected override StageOptions Options => base.Options with
    {
        DataFolder = PlayerFolder.GetCurrent(Directory.CreateDirectory(Path.Combine(DataFolder, Computer)).FullName),
        Seed = Computer.Sum(static letter => letter),
    };

    protected static DataManager Player => AppFacade.Instance.GetDataManager;
    protected static DataSyncManager Saves => AppFacade.Instance.GetDataSyncManager;
    protected static Dialog? CurrentDialog => DialogController.instance?.current;

    /// <summary>Another one, with a store of its own.</summary>
    protected GameService CreateService()
    {
        services.Add(new(new() { ContentFolder = Path.Combine(Stage.Bundles.Root, "service"), Now = static () => Stage.Clock.UtcNow }));
        return services[^1];
    }

    /// <summary>Ends the game where it stands, and plays on that computer.</summary>
    /// <param name="offline">Whether nobody answers there.</param>
    protected void SwitchComputer(string at, bool offline = false)
    {
        Stage.Close();
        Computer = at;
        OpenStage();
        StartGame(prepare: () =>
        {
            Stage.Web.Serve(new Uri(ServiceUrl).Host, (question, limit) => Service.Send(question, limit));
            Stage.Web.Offline = offline;
        }, service: ServiceUrl);
        WaitForSync();
    }

    /// <summary>Each start tells how it stands. Answers that cross each other would come in any order.</summary>
    protected static void WaitForSync()
    {
        PlayUntil(static () => !Saves.HasPendingRequests);
        PlayFor(0.5f);
        PlayUntil(static () => !Saves.HasPendingRequests);
    }

    protected static void SetProgress(int level, int score, int coins, int hints)
    {
        (Player.LevelData.UnlockedWorld, Player.LevelData.UnlockedSubWorld, Player.LevelData.UnlockedLevel) = LevelData.FromAbsoluteLevel(level);
        Player.ScoreData.All_PlayerScore = score;
        Player.CurrencyData.SetBalance(coins);
        Player.SkillData.NormalHintRemainCount = hints;
    }

    /// <summary>As after a win.</summary>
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
        return PassWordsDialog.StoredPassphrase = words!;
    }

    /// <summary>Enters five words. Where a game lies already, the player says whose that is.</summary>
    protected static void EnterPassphrase(string words, bool isMine = true)
    {
        DialogController.instance!.Open(new JoinDialog());
        PlayFor(1);
        CurrentDialog!.Node.FindDeep<TextField>()!.Text = words;
        Tap(CurrentDialog.Node.FindDeep("Join")!);
        PlayFor(1);
        if (CurrentDialog is WhoseGameDialog whose) Tap(whose.Node.FindDeep(isMine ? "Mine" : "Theirs")!);
    }

    /// <summary>A level asks by itself once its letters stand. On a busy computer that comes before a late answer is seen here, or after it.</summary>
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
