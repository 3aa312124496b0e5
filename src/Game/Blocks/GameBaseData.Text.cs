using System.Globalization;

namespace Quillet.Game.Blocks;

// Converts the score and its numbers to text and back, for saved games.
public sealed partial class GameBaseData
{
    /// <summary>The number of values in games saved by older versions. They don't contain <see cref="LastStreakRound"/>.</summary>
    private const int OldValueCount = 15;

    /// <summary>Saved games contain this value in third place. It has no meaning.</summary>
    private const int UnusedValue = 0;

    /// <summary>Returns all values as a text. <see cref="Deserialize"/> reads them in the same order.</summary>
    public string Serialize() => string.Concat(new long[]
    {
        GameId, CurrentScore, UnusedValue, BestScoreWhenStart, Round,
        ComboTimes, ComboPieceCount, LargestCombo,
        StreakTimes, EndedStreakCount, StreakMaxTimes,
        RebirthCount, EasyRoundsLeft, RebirthShowTimes, RebirthScore,
        LastStreakRound,
    }.Select(static value => $"{value},"));

    /// <summary>Parses a text from <see cref="Serialize"/>. Returns null if the text is invalid.</summary>
    public static GameBaseData? Deserialize(string text)
    {
        var values = text.Split(',').SkipLast(1)
            .Select(static part => long.TryParse(part, CultureInfo.InvariantCulture, out var value) ? value : long.MinValue).ToArray();
        if (values.Length < OldValueCount || values.Skip(1).Any(static value => value is < -1 or > int.MaxValue)) return null;
        var data = new GameBaseData { GameId = values[0], CurrentScore = (int)values[1] };
        var index = 3;
        data.BestScoreWhenStart = ReadNext();
        data.Round = ReadNext();
        data.ComboTimes = ReadNext();
        data.ComboPieceCount = ReadNext();
        data.LargestCombo = ReadNext();
        data.StreakTimes = ReadNext();
        data.EndedStreakCount = ReadNext();
        data.StreakMaxTimes = ReadNext();
        data.RebirthCount = ReadNext();
        data.EasyRoundsLeft = ReadNext();
        data.RebirthShowTimes = ReadNext();
        data.RebirthScore = ReadNext();
        // Older versions didn't store the last round of the streak. The current round is used instead, so that the player's streak continues.
        data.LastStreakRound = index < values.Length ? ReadNext() : data.Round;
        return data;

        int ReadNext() => (int)values[index++];
    }
}
