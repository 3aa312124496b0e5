namespace Quillet.Game;

/// <summary>Hides the letter wheel and the hint buttons after a win.</summary>
public class MoveOutState : State
{
    public override void Start()
    {
        EventDispatcher.TriggerEvent(GlobalEvents.ComboStateShow, false, 0);
        EventDispatcher.TriggerEvent(GlobalEvents.LeaveGameCanvas);
        Logic();
    }

    public override void Logic()
    {
        foreach (var part in refPool.CG_skills) part.Alpha = 0;
        refPool.CG_pan.Alpha = 0;
        End();
    }

    public override void End() => Manager.winMoveIn!.Start();
}
