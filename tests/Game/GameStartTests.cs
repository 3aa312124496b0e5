/*
 * Boots the whole game inside the test process and checks the order of its start, its error
 * notices, a restart in the same process and the handling of the back key. Most tests call the
 * inherited StartGame, which returns once the newest level is open, and then read the game's
 * static objects such as AppFacade.Instance and StaticUI.Instance. Listeners that should see the
 * start must be added before that call. Time passes only through the Play helpers, so a test has
 * to play frames before it checks an effect that comes later.
 */
using Quillet.Service;

namespace Quillet.Tests;

/// <summary>The start of the game: managers, errors, and the first input.</summary>
public class GameStartTests : GameTest
{
    /// <summary>
    /// Names noted by listeners in the order they ran. xUnit creates a new instance for each test,
    /// so the list starts empty.
    /// </summary>
    private readonly List<string> calls = [];

    [Fact]
    public void ManagersAreCreatedInOrderAndEventsRaised()
    {
        var initialised = false;
        void OnFinish()
        {
            // Read inside the event, because checking after StartGame couldn't show that both were
            // already set when it was raised.
            initialised = AppSDK.IsInitialized && StaticUI.Instance.InitFinished;
            calls.Add("finish");
        }
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, OnFinish);
        foreach (var loaded in new[] { GlobalEvents.LoadLocalJson, GlobalEvents.LoadServerJson })
            EventDispatcher.AddEventListener(loaded, () => calls.Add(loaded));
        StartGame();
        Assert.True(initialised);

        // The two load events may come after StartGame has returned, so play goes on until all
        // three entries are there.
        PlayUntil(() => calls.Count == 3);
        Assert.Equal(["finish", GlobalEvents.LoadLocalJson, GlobalEvents.LoadServerJson], calls);
        var managers = Facade.AppGameManager.Components.Select(component => component.GetType()).ToList();
        // The position in the component list is taken as the order of creation.
        Assert.True(managers.IndexOf(typeof(ResourceManager)) < managers.IndexOf(typeof(DataManager)));
        Assert.True(managers.IndexOf(typeof(DataManager)) < managers.IndexOf(typeof(BusinessConfigManager)));
        Assert.Equal(managers.Count, managers.Distinct().Count());
        // These components were created in the first scene, and must outlive it.
        Assert.Empty(new[] { typeof(StartApp), typeof(AppConnectSer), typeof(RewardUtils), typeof(DownLoadManager) }.Except(managers));

        // Every getter returns its manager, also those that are registered under another name.
        foreach (var getter in typeof(AppFacade).GetProperties().Where(property => property.PropertyType.IsAssignableTo(typeof(Component))))
            Assert.True(getter.GetValue(AppFacade.Instance) is Component { ActiveInHierarchy: true }, getter.Name);
    }

    [Fact]
    public void SecondGameInTheSameProcessSharesNoState()
    {
        StartGame();
        var first = AppFacade.Instance.GetDataManager;
        // Changes a flag on the old instance, so that a leftover instance would show up in the
        // last check.
        StaticUI.Instance.isMapDailyShowing = true;
        Restart();
        Assert.False(AppSDK.IsInitialized);
        Assert.Null(AppFacade.Instance.GetDataManager);
        StartGame();
        Assert.NotSame(first, AppFacade.Instance.GetDataManager);
        Assert.False(StaticUI.Instance.isMapDailyShowing);
    }

    [Fact]
    public void InstallDateIsThatOfTheFirstStart()
    {
        StartGame();
        Assert.Equal("new", AppFacade.Instance.GetDataManager.PlayerData.AdUserGroup);
        Assert.Equal(1, CUtils.GetDays());
        Restart();
        // The clock moves between the two games. The first day counts as 1, so 40 days later gives
        // 41; an install date written anew at the second start would give 1 again.
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(40));
        StartGame();
        Assert.Equal(41, CUtils.GetDays());
    }

    [Fact]
    public void ErrorDuringTheStartIsShownUntilClosed()
    {
        // The event dispatcher catches the exception, and the game goes on.
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, static () => throw new InvalidOperationException("on purpose"));
        StartGame();
        PlayFor(1);
        var notice = FindNotice("on purpose");
        notice.FindDeep<Button>()!.Press();
        PlayFrame();
        Assert.False(notice.Exists());
        Assert.False(Stage.IsQuitting);
    }

    [Fact]
    public void FailedStartShowsAnErrorAndQuits()
    {
        // Puts a manager of the wrong type under this name to make the start fail. Boot.Start is
        // called directly, since StartGame would insist on reaching a level.
        AppFacade.Instance.AddManager<TimersManager>(ManagerName.LanguageManager);
        Boot.Start();
        PlayFor(3);
        Assert.False(AppSDK.IsInitialized);
        FindNotice(nameof(LanguageManager)).FindDeep<Button>()!.Press();
        Assert.True(Stage.IsQuitting);
    }

    [Fact]
    public void BackKeyGoesToTheFirstListenerThatHandlesIt()
    {
        StartGame();
        var panel = StaticUI.Instance.settingPanel;
        PressBackKey();
        Assert.True(panel.IsShowing());

        PlayFor(1);
        PressBackKey();
        PlayFor(1);
        Assert.False(panel.IsShowing());

        // The first tutorial has started by now, and would block the back key.
        StaticUI.Instance.isUserGuideShowing = false;

        var keys = AppFacade.Instance.GetKeyEventManager;
        // Both have the same priority, and the one added last is asked first. HandleOnce returns
        // true, which ends the search, so Ignore isn't called until the second press; its false
        // then lets the key open the settings.
        keys.AddBackPressListener(KeyEventManager.Priority.Normal, Ignore);
        keys.AddBackPressListener(KeyEventManager.Priority.Normal, HandleOnce);
        PressBackKey();
        Assert.Equal(["handle"], calls);

        PressBackKey();
        Assert.Equal(["handle", "ignore"], calls);
        Assert.True(panel.IsShowing());

        // The panel is open here, and a back key that got through would close it.
        var interceptor = Stage.World.Add(new Node()).Add<InterceptKeyEvent>();
        PlayFrame();
        PressBackKey();
        Assert.True(panel.IsShowing());

        interceptor.DestroyNow();
        // The panel must be closed first, or the last check couldn't tell that the key failed to
        // open it.
        CloseSettings();
        StaticUI.Instance.isWinDialogShowing = true;
        PressBackKey();
        Assert.False(panel.IsShowing());

        bool Ignore()
        {
            calls.Add("ignore");
            return false;
        }
        bool HandleOnce()
        {
            calls.Add("handle");
            // Removes itself while the key is being handled, so the listeners must tolerate a
            // change during the call.
            keys.RemoveBackPressListener(KeyEventManager.Priority.Normal, HandleOnce);
            return true;
        }
    }

    /// <summary>Returns the error notice of the start, and checks that it contains a text.</summary>
    private Node FindNotice(string text)
    {
        var notice = Stage.Persistent.FindDeep("StartFault");
        // Without a notice the value is null, which IsType rejects, so the result is never null.
        Assert.Contains(text, Assert.IsType<Label>(notice?.Find("Text")).Text);
        Assert.NotEmpty(Errors);
        Errors.Clear();
        return notice!;
    }

    /// <summary>Such responses come from a Wi-Fi that requires a login, or from a misconfigured web server.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\n")]
    [InlineData("null")]
    public void UnreadableResponsesDoNotStopTheStart(string response)
    {
        // The callback runs after Boot.Start but before the first request, so the fault is already
        // in place for that one.
        StartGame(prepare: () =>
        {
            Stage.Web.IsOffline = false;
            LocalService.Faults[""] = Fault.RespondWith(response);
        });
        PlayUntil(static () => !AppFacade.Instance.GetDataSyncManager.HasPendingRequests);
        Assert.Null(Stage.Persistent.FindDeep("StartFault"));
    }

    /// <summary>Presses the back key, and holds it for some frames in which it repeats.</summary>
    private static void PressBackKey()
    {
        // Three key-downs without a key-up count as one press: with HandleOnce gone after the
        // first, a repeat would otherwise reach Ignore.
        for (var i = 0; i < 3; i++)
        {
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
        }
        Stage.Input.KeyUp(Key.Escape);
        PlayFrame();
    }
}
