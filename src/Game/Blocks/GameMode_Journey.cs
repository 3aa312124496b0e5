using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>
/// Base class for levels. The player wins by reaching a target. The game never saves levels: if it is closed, the level is lost. Only tests restore them.
/// </summary>
public abstract class GameMode_Journey(GameManager game, BlockJourneyLevel_Data row) : GameMode(game)
{
    protected BlockJourneyLevel_Data Row => row;

    public override string ArchiveKey => PrefKeys.ArchiveKey_Journey;

    /// <summary>Creates the game mode for a level, depending on its kind of target. Returns null if the target is invalid.</summary>
    public static GameMode_Journey? Create(GameManager game, BlockJourneyLevel_Data row)
    {
        GameMode_Journey? mode = (GameModeType)row.target switch
        {
            GameModeType.Journey_CollectProp => new GameMode_Journey_CollectProp(game, row),
            GameModeType.Journey_AchieveScore => new GameMode_Journey_AchieveScore(game, row),
            GameModeType.Journey_EraseCellsCount => new GameMode_Journey_EraseCellsCount(game, row),
            _ => null,
        };
        if (mode?.ParseTargetParams(row.targetParams ?? "") == true) return mode;
        Log.Warn($"The target of level {row.ID} of the blocks is invalid: {row.targetParams}");
        return null;
    }

    /// <summary>Describes what the player was missing to win. Shown in the dialog after a loss.</summary>
    public abstract LossSummary LossSummary { get; }

    /// <summary>
    /// Returns false if the player certainly can't reach the target from a board with these filled cells. If this returns true, the target may still
    /// be impossible to reach.
    /// </summary>
    public virtual bool CanBeWon(ulong cells) => true;

    /// <summary>Parses the target from <see cref="BlockJourneyLevel_Data.targetParams"/>. Returns false if the text is invalid.</summary>
    protected abstract bool ParseTargetParams(string text);

    protected abstract string SerializeProgress();

    public sealed override string Archive() => $"{row.ID}|{SerializeProgress()}|";
}

/// <summary>A level in which the player must reach a score. The level's configuration contains this score, such as "500".</summary>
public sealed class GameMode_Journey_AchieveScore(GameManager game, BlockJourneyLevel_Data row) : GameMode_Journey(game, row)
{
    public int Target { get; private set; }

    public override GameModeType ModeType => GameModeType.Journey_AchieveScore;
    public override double Progress => Game.CurrentScore / (double)Target;
    public override bool IsGameSuccess() => Game.CurrentScore >= Target;
    public override LossSummary LossSummary => new([], "point to go", "points to go") { Count = Target - Game.CurrentScore };

    /// <summary>Adds a point for each cell that a bomb has hit.</summary>
    public override void OnEraseAll(EraseInfo erased) => Game.BaseData.CurrentScore += erased.eraseAllCount;

    protected override bool ParseTargetParams(string text)
    {
        Target = float.TryParse(text, CultureInfo.InvariantCulture, out var score) ? (int)score : 0;
        return Target > 0;
    }

    /// <summary>Returns the score. It is never loaded from here, because <see cref="GameBaseData"/> stores it too.</summary>
    protected override string SerializeProgress() => $"{Game.CurrentScore}";
}
