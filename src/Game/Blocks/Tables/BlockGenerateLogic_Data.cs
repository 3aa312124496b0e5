using System.Globalization;

namespace Quillet.Game.Blocks;

/// <summary>How pieces are chosen at a score, and with so much room on the board.</summary>
public sealed class BlockGenerateLogic_Data : SheetRow
{
    private const int Weights = 5;

    public int ID;
    /// <summary>0 as a rule, 1 for who has had long streaks.</summary>
    public int mode;
    // From the first up to, not including, the second
    public float scoreMin, scoreMax;
    /// <summary>How many squares of three by three find room.</summary>
    public int cellsCountMin, cellsCountMax;
    /// <summary>Whether the long line still has a place where no such square does.</summary>
    public bool isCanPlace;
    public float fillUpProbability, continuousFillUpProbability, replaceProbability;
    /// <summary>Shapes that are left out: "4&amp;5"</summary>
    public string cullHeapUp = "", cullFillUp = "";
    /// <summary>Of changes along rows and columns, dead ends, empty regions and completed lines.</summary>
    public string fillUpWeight = "";

    private int[]? heapUp, fillUp, weights;

    public int[] CullHeapUp() => heapUp ??= Numbers(cullHeapUp);
    public int[] CullFillUp() => fillUp ??= Numbers(cullFillUp);
    public int[] FillUpWeight() => weights ??= Numbers(fillUpWeight);

    public static IEnumerable<string> FindErrors(IReadOnlyList<BlockGenerateLogic_Data> rows)
    {
        foreach (var mode in new[] { 0, 1 })
            if (!rows.Any(row => row.mode == mode)) yield return $"No row says how pieces are chosen in mode {mode}";
        foreach (var row in rows)
            if (!AreNumbers(row.cullHeapUp) || !AreNumbers(row.cullFillUp)
                || !AreNumbers(row.fillUpWeight) || row.FillUpWeight().Length != Weights)
            {
                yield return $"Row {row.ID} can't be read";
            }
    }

    private static int[] Numbers(string text) => text == "" ? [] : [.. text.Split('&').Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
    private static bool AreNumbers(string? text) =>
        text == "" || text?.Split('&').All(static part => int.TryParse(part, CultureInfo.InvariantCulture, out _)) == true;
}
