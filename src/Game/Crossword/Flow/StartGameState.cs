/*
 * Start either prepares the scene and passes through Logic and End into gamePlayState, or loads
 * the mode's exit scene and returns, so that no further step begins.
 */
namespace Quillet.Game;

/// <summary>Starts the current level, or returns to the map if it can't be played.</summary>
public class StartGameState : State
{
    public override void Start()
    {
        refPool.WinDialogObject.Active = false;
        if (!LevelMaster.Instance.StartPlayGame())
        {
            AppFacade.Instance.GetSceneLoadManager.LoadSceneAsync(PlayMode.Current.ExitScene);
            return;
        }
        refPool.baChanger.RestartBG();
        refPool.scoreComp.Reset();
        EventDispatcher.TriggerEvent(GlobalEvents.ComboStateShow, false, 0);
        // Also sends the request if there is no offer at all.
        if (DataManager.Offer is not { Time: > 0 }) CommandBinder.DispatchBinding(GameEvent.ReqestGift);
        Logic();
    }

    public override void Logic() => End();
    public override void End() => Manager.gamePlayState!.Start();
}
