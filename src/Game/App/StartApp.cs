/*
 * Runs the start in two stages. `OnStart` prepares downloads and settings at once, then the
 * coroutine `StartGame` waits for the managers before it uses the shared interface, the player's
 * data and the reports. The configuration is handled separately, in the two callbacks passed to
 * `StartLoad`.
 */
namespace Quillet.Game;

/// <summary>
/// Starts the game: reads the settings, creates the managers, loads the configuration and sends the first reports. Must belong to a node that
/// persists when the scene changes, because this component also updates the downloads in every frame.
/// </summary>
public sealed class StartApp : Component
{
    private KFDownloadManager? downloads;

    protected override void OnStart()
    {
        // Must be set here, because `OnUpdate` uses the field without a null check.
        downloads = KFDownloadManager.Instance;
        GameSetting.Init();
        AppConfig.Init();
        StartCoroutine(StartGame());
    }

    protected override void OnUpdate() => downloads!.Execute(Stage.Clock.Delta);

    protected override void OnDestroy() => downloads?.Shut();

    protected override void OnPause(bool paused) => ReportDataManager.PlayTime(paused);

    /// <summary>
    /// Quitting counts as a pause for the play time.
    /// </summary>
    protected override void OnQuit() => ReportDataManager.PlayTime(isPaused: true);

    private IEnumerator<Wait> StartGame()
    {
        // `Data` is null until the managers exist, so the steps below can't move above this wait.
        yield return Wait.For(AppSDK.Init());

        StaticUI.Instance.InitStatUI();
        PromoteController.CreateSingleton();
        Get<AppConnectSer>()!.StartLoad(OnServerConfigLoaded, OnLocalConfigLoaded);
        EventDispatcher.TriggerEvent(GlobalEvents.DataManagerInitFinish);

        var data = Data;
        data.BusinessData.TaggingPlayer();
        // The stored flag limits this report to one per player, while the reports below are sent
        // at each start.
        if (!data.PlayerData.ReportedInitialValue)
        {
            BQAnalyReport.PostUserInitialValue();
            data.PlayerData.ReportedInitialValue = true;
        }
        BQAnalyReport.PostUserActiveNEW();
        ReportDataManager.Logintimes();
        AppFacade.Instance.PushNotificationManager.StartApp();
        XUtils.CheckWheelGift();

        // Bind first, so that `AppLoginCommand` is registered when `Login` is dispatched.
        BindCommands();
        CommandBinder.DispatchBinding(GameEvent.Login);
    }

    private static void BindCommands()
    {
        CommandBinder.AddBinding<AppLoginCommand>(GameEvent.Login);
        CommandBinder.AddBinding<ReqGiftCommand>(GameEvent.ReqestGift);
        CommandBinder.AddBinding<SalePopupCommand>(GameEvent.SalePopup);
    }

    private static void OnLocalConfigLoaded()
    {
        LoginPerDay.Init();
        LoginPerTime.Init();
        Preload.Init();
    }

    private static void OnServerConfigLoaded() => AppResources.Check();
}
