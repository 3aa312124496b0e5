using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Configures how pieces are chosen, for a range of scores and of free space on the board.</summary>
public sealed class BlockGenerateLogic_Data : SheetRow
{
    private const int WeightCount = 5;

    public int ID;

    /// <summary>0 normally, or 1 for players with long streaks, see <see cref="PuzzleGeneratorD.IsComboMode"/>.</summary>
    public int mode;

    /// <summary>The range of scores. The maximum is excluded.</summary>
    public float scoreMin, scoreMax;

    /// <summary>How many squares of 3×3 cells fit on the board. The maximum is excluded.</summary>
    public int cellsCountMin, cellsCountMax;

    /// <summary>Whether the line of five cells still fits although no such square does.</summary>
    public bool isCanPlace;

    /// <summary>The probability of a round with pieces that fit well.</summary>
    public float fillUpProbability;

    /// <summary>The probability that such a round begins a series of them.</summary>
    public float continuousFillUpProbability;

    /// <summary>The probability that a round which fills the board up contains a piece that can complete a line.</summary>
    public float replaceProbability;

    /// <summary>The ids of excluded shapes for each type of round, such as "4&amp;5".</summary>
    public string cullHeapUp = "", cullFillUp = "";

    /// <summary>The weights for <see cref="WeightParam"/>: transitions in rows, transitions in columns, dead ends, holes, completed lines.</summary>
    public string fillUpWeight = "";

    private int[]? heapUpExclusions, fillUpExclusions, fillUpWeights;

    public int[] CullHeapUp() => heapUpExclusions ??= ParseNumbers(cullHeapUp);
    public int[] CullFillUp() => fillUpExclusions ??= ParseNumbers(cullFillUp);
    public int[] FillUpWeight() => fillUpWeights ??= ParseNumbers(fillUpWeight);

    public static IEnumerable<string> FindErrors(IReadOnlyList<BlockGenerateLogic_Data> rows)
    {
        foreach (var mode in new[] { 0, 1 })
            if (!rows.Any(row => row.mode == mode)) yield return $"No row says how pieces are chosen in mode {mode}";
        foreach (var row in rows)
            if (!row.IsValid) yield return $"Row {row.ID} can't be read";
    }

    private bool IsValid =>
        AreNumbers(cullHeapUp) && AreNumbers(cullFillUp) && AreNumbers(fillUpWeight) && FillUpWeight().Length == WeightCount;

    private static int[] ParseNumbers(string text) =>
        text == "" ? [] : [.. text.Split('&').Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
    private static bool AreNumbers(string? text) =>
        text == "" || text?.Split('&').All(static part => int.TryParse(part, CultureInfo.InvariantCulture, out _)) == true;
}
