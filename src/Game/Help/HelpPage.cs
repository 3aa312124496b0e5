namespace Quillet.Game;

/// <summary>A page of the game's own help. What it can do, it asks of the game by short messages.</summary>
/// <param name="OnLoad">The messages that it sends as soon as it is shown.</param>
public sealed record HelpPage(string Title, IReadOnlyList<HelpPart> Parts, params string[] OnLoad);

/// <summary>A heading, a text, or a button that leads to another page.</summary>
public sealed record HelpPart(HelpPart.Kinds Kind, string Text, string? Page = null)
{
    public enum Kinds { Heading, Text, Link }
}

/// <summary>All pages by the names under which they are loaded.</summary>
public static class HelpPages
{
    public const string Start = "faqStart.html", Missing = "faq404.html", Contact = "contact.html", Privacy = "privacy.html", Terms = "terms.html";

    public static IReadOnlyDictionary<string, HelpPage> All { get; } = new Dictionary<string, HelpPage>
    {
        [Start] = new("Help",
        [
            Text("What would you like to know?"),
            Link("Finding words", "words.html"), Link("Hints", "hints.html"), Link("Coins and bonus words", "coins.html"), Link("On the map", "map.html"),
            Link("My progress", "progress.html"), Link("Sound and reminders", "settings.html"), Link("Something is wrong", Contact),
        ], "showContact"),
        ["words.html"] = new("Finding words",
        [
            Text("Swipe over the letters of the wheel to link them to a word. Let go, and it flies to its place."),
            Head("A letter too many?"), Text("Go back over the line, and the last letter is free again."),
            Head("Nothing comes to mind?"), Text("The crossed arrows in the middle mix the letters. Another order often shows another word."),
            Head("What does this word mean?"), Text("Tap a word that you have found, and the dictionary tells you."),
        ]),
        ["hints.html"] = new("Hints",
        [
            Head("The bulb"), Text("It shows one letter."),
            Head("The magnifying glass"), Text("Choose the square yourself: its letter appears."),
            Head("The sparkles"), Text("They show several letters at once."),
            Text("A hint that you own is free. Otherwise its price stands below it, in coins. The last two come with later levels."),
        ]),
        ["coins.html"] = new("Coins",
        [
            Text("Coins pay for hints. Some words hold coins. Quests, gifts and the last level of each place on the map bring more."),
            Head("Bonus words"), Text("Words that are not on the board count too. They go into your book, and each brings a coin when the level is won."),
            Head("A real word is refused?"), Text("The book has a button for that: tell us the word that you miss."),
        ]),
        ["map.html"] = new("On the map",
        [
            Head("Quests"), Text("Two small ones come every day, others grow with you. Collect their coins when they are done."),
            Head("Daily gifts"), Text("Each day that you come back brings another one, and some a turn of the wheel."),
            Head("Islands"), Text("Each week a small plane flies to the islands of another puzzle game. A win leads to the next island, a lost level costs a heart, and hearts come back by themselves."),
            Head("Daily puzzle"), Text("Find words through the flower: they bring stars, and stars unlock stones."),
            Head("Butterflies"), Text("They live in gardens of their own. Catch them before your moves are used up."),
            Head("Postcards"), Text("For ten days a month a paper plane flies from postcard to postcard. Pigs hide behind the letters, and a full bar opens a gift."),
            Head("Events"), Text("Races, fevers and holidays run for some days. The list shows how much time is left."),
            Head("Coin jar"), Text("Your wins fill it. A full one can be bought, and now and then it is free."),
            Head("Tournament"), Text("Words of new levels bring stars while it runs. The best of twenty players win coins."),
            Head("Friends and ranking"), Text("Sign in with a name and a face, and friends stand on your road and send you gifts. The ranking shows who won the most points this week."),
            Head("Several computers"), Text("Play at a server, and five words in the settings bring your game to another computer."),
        ]),
        ["progress.html"] = new("My progress",
        [
            Text("The game remembers every word that you find. Leave whenever you like: the level waits as you left it."),
            Text("Levels that are won can be played again from the map. They change nothing about the newest one."),
        ]),
        ["settings.html"] = new("Sound and reminders",
        [
            Text("The gear in the corner, or Escape, opens the settings. Sound, music and reminders are switched there, and stay as you leave them."),
            Text("Reminders are shown by the game itself when you come back. It never runs in the background."),
        ]),
        [Contact] = new("Something is wrong",
        [
            Text("Most things mend themselves when the game is started again. Your progress stays."),
            Head("When you ask for help"), Text("These facts tell what you play on:"),
            Text("Version {game_version}, level {player_level}\n{os_version}"),
        ], "showContact"),
        [Privacy] = new("Privacy",
        [
            Text("This page says what the game keeps, and what it sends."),
            Head("On this computer"), Text("Your levels, words, coins and settings lie in the game's own folder, and so does a list of what happened in the game, as a studio would get it. Delete the folder, and all of that is gone."),
            Head("Who gets more?"), Text("Usually nobody: the game brings its own service along. If you start it with the address of a server, you play there, and the server's owner gets what stands below."),
            Head("From everybody"), Text("A number drawn by chance, the version, your country, how far you have come, what you do in the game, and your whole saved game after wins, gifts and purchases."),
            Head("From those who sign in"), Text("Your name and your face. Friends, rivals in a tournament and everybody in the ranking see them, with your level and your points."),
            Head("What you write"), Text("An e-mail address for bonus codes, a comment with a rating, a word that you miss: they go there when you send them."),
            Head("Never"), Text("Your files, or anything else on this computer. The game plays on without a network too."),
        ]),
        [Terms] = new("Terms",
        [
            Text("What you buy is yours from the moment in which the shop says thanks, and it is written down at once."),
            Head("Bought once"), Text("Packs and coins are used up. The removal of ads stays."),
            Head("Premium"), Text("It goes on until you end it, where you have bought it. What it brought by then stays yours."),
            Head("This edition"), Text("There is no store here: each purchase is a test, and no money is charged."),
        ]),
        [Missing] = new("Not here",
        [
            Text("This page needs a network, and there is none at the moment."), Link("All help", Start),
        ]),
    };

    private static HelpPart Head(string text) => new(HelpPart.Kinds.Heading, text);
    private static HelpPart Text(string text) => new(HelpPart.Kinds.Text, text);
    private static HelpPart Link(string text, string page) => new(HelpPart.Kinds.Link, text, page);
}
