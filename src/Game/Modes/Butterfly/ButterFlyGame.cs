namespace Quillet.Game;

/// <summary>The board of the butterfly mode.</summary>
public class ButterFlyGame : BaseGame
{
    /// <summary>Those that are caught at the moment. Nothing can be swiped meanwhile.</summary>
    public List<ButterFly> butterflyCatchedList { get; } = [];

    public override bool IsBusy => base.IsBusy || butterflyCatchedList.Count > 0;

    public override void SetCantCtrl()
    {
        _pan.lineDrawer.canControl = false;
        forbidenCtrlCover.Active = true;
    }
}

/// <summary>A butterfly on the board.</summary>
public sealed class ButterFly : Component;

/// <summary>Marks a cell whose letter is shown from the start.</summary>
public sealed class PreCell : Component;
