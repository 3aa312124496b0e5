/*
 * Keeps one table of commands and runs a typed line against it. The line is cut at its commas: the
 * text before the first one selects the command, and the text after it goes to the command's own
 * delegate, which parses it and reports by its result whether it was usable. A successful run
 * hands the command back, so that the caller can read its options, such as whether the console
 * closes. The delegates look up the game's data when they run, not when the table is built.
 */
namespace Quillet.Game;

/// <summary>
/// The commands of the testers' console. Their descriptions name the hints after their pictures: a bulb (normal hint), a magnifier (specific hint) and
/// sparkles (multi-hint).
/// </summary>
public static partial class ConsoleCommands
{
    /// <summary>
    /// The constructor decides how input is checked. A delegate that takes an int runs only if the
    /// text parses as a whole number, so "Addcoin,abc" is refused before any coins are added; one
    /// that takes a string does its own checking. Names must be unique and free of commas, or a
    /// command can't be reached. "SetSignDay,3" stores two claimed gifts, and zero or a negative
    /// day stores none. The tag list reads `SegmentNames` while the table is being built, which
    /// works because that is a computed property and doesn't depend on the order in which static
    /// fields are initialized.
    /// </summary>
    public static IReadOnlyList<(string Group, ConsoleCommand[] Commands)> Groups { get; } =
    [
        ("Coins and hints",
        [
            new("Addcoin", "amount", "adds coins", static amount => Data.CurrencyData.CreditBalance(amount)),
            new("AddNormalHintCount", "count", "gives bulbs", static count => Skills.AddNormalHintCount(count)),
            new("AddSpecificHintCount", "count", "gives magnifiers", static count => Skills.AddSpecificHintCount(count)),
            new("AddMultiHintCount", "count", "gives sparkles", static count => Skills.AddMultiHintCount(count)),
            new("AddNormalHintTime", "hours", "bulbs at half price", static hours => Skills.AddHintHalfTime(hours, 0)),
            new("AddSpecificHintTime", "hours", "magnifiers at half price", static hours => Skills.AddSpecificHintHalfTime(hours, 0)),
            new("AddMultiHintTime", "hours", "sparkles at half price", static hours => Skills.AddMultiHintHalfTime(hours, 0)),
            new("SetMultiHintCost", "price", "what a sparkle costs", SetMultiHintCost),
            new("UnlockHint3", "opens the sparkles", static () => Skills.UnlockMultiHint()),
            new("UnlockMulti", "the same, and stays here", static () => Skills.UnlockMultiHint()) { ClosesConsole = false },
            new("add", "kind;amount", "0 coins, 1 magnifiers, 3 sparkles, 6 bulbs; 2, 5, 7 an hour at half price", AddCoinsOrHints) { ClosesConsole = false },
        ]),
        ("Levels",
        [
            new("Unlockworld", "index", "the newest world, from 0 on", static world => TestLevel.Unlock(world: world)),
            new("Unlocksubworld", "index", "the newest part of it", static subWorld => TestLevel.Unlock(subWorld: subWorld)),
            new("Unlocklevel", "index", "the newest level in that", static level => TestLevel.Unlock(level: level)),
            new("UnlockBFlevel", "level", "the newest level with butterflies", UnlockGardens) { ClosesConsole = false },
            new("Unlockpiglevel", "level", "the newest level of the postcards", UnlockPostcards),
            new("Showanswer", "cells show their letters", static () => ConsoleManager.Instance?.ShowAssistAnswer = true),
            new("SetwordGroup", "name", "whose words the player gets", SetWordGroup) { ClosesConsole = false },
            new("ButterflyClose", "does nothing any more", static () => { }) { ClosesConsole = false },
        ]),
        ("Days and gifts",
        [
            new("SetSignDay", "day", "which gift of the day comes next", static day => SetGiftDay(Math.Max(day, 1) - 1)),
            new("RollBackSignDateDays", "days", "the last gift was taken so much earlier", RollBackGift),
            new("DailyPlay", "3.1-3.8", "two stars for each of these days of 2018", PlayDays) { ClosesConsole = false },
            new("Addstar", "amount", "stars of the daily puzzle", static amount => CUtils.DailyChallengeStarts += amount),
            new("SendGifts", "each friend sends a gift", SendGifts) { ClosesConsole = false },
            new("ResetShopRefreshTime", "packs that are sold once come back", static () => Data.ShopData.LastOnceOfferRefreshTime = DateTime.MinValue),
        ]),
        ("Points and the ranking",
        [
            new("AddScore", "amount", "adds points", static amount => Data.ScoreData.All_PlayerScore += amount) { ClosesConsole = false },
            new("Rankinfo", "levels-points", "what the ranking seems to know", SetRankInfo) { ClosesConsole = false },
            new("RankSelf", "tells the ranking now", static () => Data.RankData.UpLoadInfos(true)) { ClosesConsole = false },
            new("Rank", "100 test players tell theirs", UploadTestScores) { ClosesConsole = false },
            new("RankUploadFail", "0 or 1", "the tournament's stars don't arrive", SetStarUploadFailure) { ClosesConsole = false },
        ]),
        ("The player",
        [
            new("Tag", "1 to 11", string.Join(", ", SegmentNames.Select(static (tag, i) => $"{i + 1} {tag}")), SetTag),
            new("Deviceid", "id", "as whom the cloud knows this player", SetDeviceId),
        ]),
        ("The console",
        [
            new("SetHashTableText", "JSON", "shows what is in it", ShowTable) { ClosesConsole = false, AcceptsCommas = true },
            new("ShowToast", "shows a message", ShowTestToast) { ClosesConsole = false },
        ]),
    ];

    /// <summary>
    /// Evaluated at each use, so the static table doesn't hold on to a particular skill object.
    /// </summary>
    private static SkillData Skills => Data.SkillData;

    /// <summary>Runs a command that a tester has typed, such as "Addcoin,500". Returns null if the command or its value is invalid.</summary>
    /// <param name="error">Describes what was wrong. Empty if the command has run.</param>
    public static ConsoleCommand? Run(string line, out string error)
    {
        // Splitting yields at least one element, so an empty line gives an empty name, which
        // matches no command. Nothing is trimmed: "Addcoin ,500" looks for a name that ends in a
        // space.
        var name = line.Split(',')[0];
        // The comparison is case-sensitive, so "addcoin,500" finds nothing.
        var command = Groups.SelectMany(static group => group.Commands).FirstOrDefault(command => command.Name == name);
        if (command is null)
        {
            error = $"There is no command {name}";
            return null;
        }
        // Without `AcceptsCommas`, everything from the second comma on is ignored.
        var input = line.Split(',', command.AcceptsCommas ? 2 : int.MaxValue).ElementAtOrDefault(1) ?? "";
        // Catches both "Deviceid" and "Deviceid,". Without this check, commands that take any
        // text, such as "SetwordGroup", would store an empty value and report success. Commands
        // without a parameter ignore whatever follows the comma.
        var isInputMissing = command.Parameter != "" && input == "";
        if (isInputMissing || !command.Run(input))
        {
            // The same message covers a missing value and one that the command refused. The
            // parameter isn't empty here, because the table's commands without one always return
            // true.
            error = $"{name} needs: {command.Parameter}";
            return null;
        }
        error = "";
        return command;
    }
}
