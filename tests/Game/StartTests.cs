/*
 * Starts whole games and checks the way from boot to a running game: the order of managers and
 * events, a restart in the same process, faults during the start, odd answers from the server and
 * the back key. Most tests call StartGame and then let frames pass until the expected state is
 * there. Listeners write what they hear into told, whose order is then compared. Tests that
 * provoke a fault read its notice with FindNotice, and Back plays a whole press of the key.
 */
using Quillet.Service;

namespace Quillet.Tests;

public class StartTests : GameTest
{
    private readonly List<string> told = [];

    [Fact]
    public void TheManagersComeInTheirOrderAndTheGameGoesOn()
    {
        var initialised = false;
        void OnFinish()
        {
            // Read inside the listener, because what counts is the state at the moment of the
            // event, not after StartGame has returned.
            initialised = AppSDK.IsInitialized && StaticUI.Instance.InitFinished;
            told.Add("finish");
        }
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, OnFinish);
        foreach (var end in new[] { GlobalEvents.LoadLocalJson, GlobalEvents.LoadServerJson }) EventDispatcher.AddEventListener(end, () => told.Add(end));
        StartGame();
        Assert.True(initialised);
        // The loads may end some frames after the start, so this waits for all three entries
        // before their order is compared.
        PlayUntil(() => told.Count == 3);
        Assert.Equal(["finish", GlobalEvents.LoadLocalJson, GlobalEvents.LoadServerJson], told);
        var managers = Facade.AppGameManager.Components.Select(component => component.GetType()).ToList();
        Assert.True(managers.IndexOf(typeof(ResourceManager)) < managers.IndexOf(typeof(DataManager)));
        Assert.True(managers.IndexOf(typeof(DataManager)) < managers.IndexOf(typeof(BusinessConfigManager)));
        // No manager type may be there twice.
        Assert.Equal(managers.Count, managers.Distinct().Count());
        // The first scene has gone by now, these go on.
        Assert.Empty(new[] { typeof(StartApp), typeof(AppConnectSer), typeof(RewardUtils), typeof(DownLoadManager) }.Except(managers));

        // Every getter finds its manager, also those registered under another name.
        foreach (var getter in typeof(AppFacade).GetProperties().Where(property => property.PropertyType.IsAssignableTo(typeof(Component))))
            Assert.True(getter.GetValue(AppFacade.Instance) is Component { ActiveInHierarchy: true }, getter.Name);
    }

    [Fact]
    public void ASecondGameInTheSameProcessStartsAfresh()
    {
        StartGame();
        var first = AppFacade.Instance.GetDataManager;
        // A changed flag shows whether the second game gets a fresh StaticUI or inherits the old
        // one.
        StaticUI.Instance.isMapDailyShowing = true;
        Restart();
        // Between Restart and the next StartGame nothing is initialised and the old manager is
        // gone.
        Assert.False(AppSDK.IsInitialized);
        Assert.Null(AppFacade.Instance.GetDataManager);
        StartGame();
        Assert.NotSame(first, AppFacade.Instance.GetDataManager);
        Assert.False(StaticUI.Instance.isMapDailyShowing);
    }

    [Fact]
    public void TheFirstStartIsTheInstallForAllThatFollow()
    {
        StartGame();
        Assert.Equal(("new", 1), (AppFacade.Instance.GetDataManager.PlayerData.AdUserGroup, CUtils.GetDays()));
        Restart();
        Stage.Clock.SetNow(Stage.Clock.UtcNow.AddDays(40));
        StartGame();
        // The day of the install counts as day 1, so 40 days later it is day 41. A second start
        // that counted as an install would give 1 again.
        Assert.Equal(41, CUtils.GetDays());
    }

    [Fact]
    public void WhatFailsDuringTheStartIsShownUntilItIsClosed()
    {
        // The bus catches it, and the game goes on.
        EventDispatcher.AddEventListener(GlobalEvents.DataManagerInitFinish, static () => throw new InvalidOperationException("on purpose"));
        StartGame();
        PlayFor(1);
        var notice = FindNotice("on purpose");
        notice.FindDeep<Button>()!.Press();
        PlayFrame();
        Assert.False(notice.Exists());
        // The button only closes this notice. After a start that cannot end, the same button quits
        // the game.
        Assert.False(Stage.IsQuitting);
    }

    [Fact]
    public void AStartThatCannotEndSaysSo()
    {
        // Puts a manager of another type under the name of the language manager before the boot,
        // so the start cannot complete and the notice has to name LanguageManager.
        AppFacade.Instance.AddManager<TimersManager>(ManagerName.LanguageManager);
        Boot.Start();
        PlayFor(3);
        Assert.False(AppSDK.IsInitialized);
        FindNotice(nameof(LanguageManager)).FindDeep<Button>()!.Press();
        Assert.True(Stage.IsQuitting);
    }

    [Fact]
    public void TheBackKeyGoesToTheFirstThatTakesIt()
    {
        StartGame();
        // With nothing else to take the key, Back opens the settings, and once they are open it
        // closes them.
        var panel = StaticUI.Instance.settingPanel;
        Back();
        Assert.True(panel.IsShowing());
        PlayFor(1);
        Back();
        PlayFor(1);
        Assert.False(panel.IsShowing());
        // The first lesson has begun meanwhile.
        StaticUI.Instance.isUserGuideShowing = false;

        var keys = AppFacade.Instance.GetKeyEventManager;
        keys.AddBackPressListener(KeyEventManager.Priority.normal, Refuse);
        keys.AddBackPressListener(KeyEventManager.Priority.normal, TakeOnce);
        Back();
        // Of two listeners with the same priority, the one added last is asked first. TakeOnce
        // returns true, so Refuse is not asked. The key is down for three frames, yet only one
        // entry is added, so repeats don't count as presses.
        Assert.Equal(["take"], told);
        Back();
        Assert.Equal(["take", "refuse"], told);
        // TakeOnce has removed itself, so Refuse is asked. It returns false, and the key goes on
        // to open the settings.
        Assert.True(panel.IsShowing());

        var shield = Stage.World.Add(new Node()).Add<InterceptKeyEvent>();
        PlayFrame();
        Back();
        // While the shield is in the world it keeps the key from the panel, which would otherwise
        // close.
        Assert.True(panel.IsShowing());
        shield.DestroyNow();
        StaticUI.Instance.ShowSetting(false, true);
        StaticUI.Instance.isWinDialogShowing = true;
        Back();
        // The panel was hidden before this press. While the win dialog shows, Back must not open
        // it.
        Assert.False(panel.IsShowing());

        bool Refuse()
        {
            told.Add("refuse");
            return false;
        }
        bool TakeOnce()
        {
            told.Add("take");
            keys.RemoveBackPressListener(KeyEventManager.Priority.normal, TakeOnce);
            return true;
        }
    }

    /// <summary>
    /// Finds the notice on the persistent node and checks that its text names the fault. Errors
    /// must hold an entry and is emptied afterwards, so the provoked fault doesn't count as an
    /// unexpected one.
    /// </summary>
    private Node FindNotice(string fault)
    {
        var notice = Stage.Persistent.FindDeep("StartFault");
        Assert.Contains(fault, Assert.IsType<Label>(notice?.Find("Text")).Text);
        Assert.NotEmpty(Errors);
        Errors.Clear();
        return notice!;
    }

    /// <summary>As a Wi-Fi that wants a login does, or a web server that was set wrongly.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\n")]
    [InlineData("null")]
    public void UnreadableResponsesDoNotStopTheStart(string answer)
    {
        StartGame(prepare: () =>
        {
            Stage.Web.Offline = false;
            ServiceConnection.LocalService!.Faults[""] = Fault.RespondWith(answer);
        });
        // The notice may only be looked for after the requests have ended. Before that, its
        // absence would prove nothing.
        PlayUntil(static () => !AppFacade.Instance.GetDataSyncManager.HasPendingRequests);
        Assert.Null(Stage.Persistent.FindDeep("StartFault"));
    }

    /// <summary>Pressed and held for some frames, in which the key repeats.</summary>
    private static void Back()
    {
        for (var i = 0; i < 3; i++)
        {
            Stage.Input.KeyDown(Key.Escape);
            PlayFrame();
        }
        Stage.Input.KeyUp(Key.Escape);
        // The release needs a frame of its own, so that the next call counts as a new press.
        PlayFrame();
    }
}
