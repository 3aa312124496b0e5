/*
 * Dispatches the command line: the first argument picks an entry of the table, and the entry's
 * method gets the remaining arguments. Its return value becomes the exit code of the process. With
 * no argument or an unknown name, the same table is printed as help instead.
 */
using System.Globalization;
using Quillet.Tools.Blocks;
using Quillet.Tools.Butterflies;
using Quillet.Tools.Check;
using Quillet.Tools.Halloween;
using Quillet.Tools.Levels;
using Quillet.Tools.Patches;
using Quillet.Tools.Postcards;
using Quillet.Tools.Puzzles;
using Quillet.Tools.Quests;
using Quillet.Tools.Sounds;
using Quillet.Tools.Tables;
using Quillet.Tools.Words;

namespace Quillet.Tools;

/// <summary>Generates and checks the game's content. The first argument selects one of the tools below.</summary>
internal static class Program
{
    /// <summary>
    /// Names are matched exactly, including case. An entry added here can be run and also appears
    /// in the help.
    /// </summary>
    private static readonly Dictionary<string, (string Help, Func<string[], int> Run)> Tools = new()
    {
        ["blocks"] = ("simulates endless games of blocks; arguments: number of games, first seed", EndlessGameSimulation.Run),
        ["butterflies"] = ("makes the levels of the butterfly mode", ButterfliesTool.Run),
        ["check"] = ("checks all content, or only the given kinds", CheckTool.Run),
        ["daily"] = ("makes the daily puzzles", DailyLevels.Run),
        ["definitions"] = ("makes the dictionary", DefinitionsTool.Run),
        ["fresh"] = ("makes other boards for the weeks in which a puzzle game returns", Editions.Run),
        ["halloween"] = ("makes the levels of the Halloween nights", HalloweenTool.Run),
        ["levels"] = ("makes the levels and the lists of bonus words", LevelsTool.Run),
        ["patch"] = ("builds and signs a patch for installed games", PatchTool.CreatePatch),
        ["patch-key"] = ("makes the key pair that signs patches", PatchTool.CreateKey),
        ["postcards"] = ("makes the levels of the postcards", PostcardsTool.Run),
        ["puzzles"] = ("makes the weeks, shops and level tables of the puzzle games, and the boards of the given games", PuzzlesTool.Run),
        ["quests"] = ("makes the quests", QuestsTool.Run),
        ["sounds"] = ("makes the effects and the music", SoundsTool.Run),
        ["tables"] = ("makes the tables and the texts", TablesTool.Run),
        ["words"] = ("makes the list of words for passphrases", PassWordsTool.Run),
    };

    private static int Main(string[] args)
    {
        // Set before a tool starts, so that numbers are read and written alike on every machine,
        // such as 0.5 and not 0,5. The default in the next line extends this to other threads.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        // For example, "fresh 3d" passes only "3d" on, and "fresh" alone passes an empty array,
        // which Editions takes as all games.
        if (args.Length > 0 && Tools.TryGetValue(args[0], out var tool)) return tool.Run(args[1..]);
        foreach (var (name, (help, _)) in Tools) Console.WriteLine($"{name,-12} {help}");
        // Asking for help without arguments succeeds, while a mistyped name gives 2, so that
        // calling scripts stop.
        return args.Length == 0 ? 0 : 2;
    }
}
