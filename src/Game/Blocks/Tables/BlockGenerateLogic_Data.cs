using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>Configures which pieces the player gets. Each row applies to a range of scores and a range of free space on the board.</summary>
public sealed class BlockGenerateLogic_Data : SheetRow
{
    private const int WeightCount = 5;

    public int ID;

    /// <summary>1 if the row is for very successful players, see <see cref="PuzzleGeneratorD.IsComboMode"/>. Otherwise 0.</summary>
    public int mode;

    /// <summary>The range of scores to which this row applies. The maximum is excluded.</summary>
    public float scoreMin, scoreMax;

    /// <summary>The range of free space to which this row applies: how many squares of 3×3 cells fit on the board. The maximum is excluded.</summary>
    public int cellsCountMin, cellsCountMax;

    /// <summary>Whether this row only applies while no square of 3×3 cells fits on the board, but a line of five cells does.</summary>
    public bool isCanPlace;

    /// <summary>The probability of an easy round, with pieces that fit well on the board.</summary>
    public float fillUpProbability;

    /// <summary>The probability that more easy rounds follow after an easy round.</summary>
    public float continuousFillUpProbability;

    /// <summary>The probability that the player gets a piece that can complete a line, in a round that otherwise fills the board up.</summary>
    public float replaceProbability;

    /// <summary>
    /// The ids of shapes that the player doesn't get, such as "4&amp;5": first for rounds that fill the board up, then for easy rounds.
    /// </summary>
    public string cullHeapUp = "", cullFillUp = "";

    /// <summary>Five weights for rating a board: transitions in rows, transitions in columns, dead ends, holes, completed lines.</summary>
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
