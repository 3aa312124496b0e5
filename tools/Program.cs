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

/// <summary>Makes and checks what the game shows and plays. Each verb is one tool.</summary>
internal static class Program
{
    private static readonly Dictionary<string, (string Help, Func<string[], int> Run)> Verbs = new()
    {
        ["blocks"] = ("lets players play endless games of blocks: how many, and from which seed on", EndlessGameSimulation.Run),
        ["butterflies"] = ("makes the levels of the butterfly mode", ButterfliesTool.Run),
        ["check"] = ("checks all content, or the kinds that are named", CheckTool.Run),
        ["daily"] = ("makes the puzzles of the year", DailyLevels.Run),
        ["definitions"] = ("makes the dictionary", DefinitionsTool.Run),
        ["fresh"] = ("makes the boards that the puzzle games have when they are back", Editions.Run),
        ["halloween"] = ("makes the levels of the Halloween nights", HalloweenTool.Run),
        ["levels"] = ("makes the levels and the lists of bonus words", LevelsTool.Run),
        ["patch"] = ("builds and signs a patch for games that players have already", PatchTool.Make),
        ["patch-key"] = ("makes the pair of keys for patches", PatchTool.MakeKey),
        ["postcards"] = ("makes the levels of the journey from postcard to postcard", PostcardsTool.Run),
        ["puzzles"] = ("makes the weeks, the shop and the levels of the puzzle games, and the boards of those that are named", PuzzlesTool.Run),
        ["quests"] = ("makes the quests", QuestsTool.Run),
        ["sounds"] = ("makes the effects and the music", SoundsTool.Run),
        ["tables"] = ("makes the tables and the texts", TablesTool.Run),
        ["words"] = ("makes the list from which players' five words are drawn", PassWordsTool.Run),
    };

    private static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args.Length > 0 && Verbs.TryGetValue(args[0], out var verb)) return verb.Run(args[1..]);
        foreach (var (name, (help, _)) in Verbs) Console.WriteLine($"{name,-12} {help}");
        return args.Length == 0 ? 0 : 2;
    }
}
