namespace Quillet.Game;

/// <summary>The board of the butterfly mode.</summary>
public class ButterFlyGame : BaseGame
{
    public override GameType gameType => GameType.Butterfly;

    /// <summary>Those that are caught at the moment. Nothing can be swiped meanwhile.</summary>
    public List<ButterFly> butterflyCatchedList { get; } = [];
}

/// <summary>A butterfly on the board.</summary>
public sealed class ButterFly : Component;
