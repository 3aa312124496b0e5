namespace Quillet.Game.Blocks;

// Easy rounds after a lost game was continued.
public sealed partial class GameBaseData
{
    private const int EasyRoundCount = 5;

    /// <summary>Continues a lost game with easy rounds.</summary>
    public void RebirthNewRound()
    {
        RebirthCount++;
        EasyRoundsLeft = EasyRoundCount;
        RebirthScore = CurrentScore;
        EndStreak();
    }

    public void AddRebirthShowTimes() => RebirthShowTimes++;
}
