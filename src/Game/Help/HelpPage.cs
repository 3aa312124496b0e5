namespace Quillet.Game;

/// <summary>A page of the game's help.</summary>
/// <param name="LoadMessages">The messages for <see cref="SampleWebView.HandleMessage"/> that the page sends when it is shown.</param>
public sealed record HelpPage(string Title, IReadOnlyList<HelpPart> Parts, params string[] LoadMessages);

/// <summary>A heading, a text, or a link to another page.</summary>
/// <param name="Text">Names in braces, such as "{game_version}", are replaced by values from <see cref="SampleWebView"/>.</param>
/// <param name="Page">The linked page.</param>
public sealed record HelpPart(HelpPart.Kinds Kind, string Text, string? Page = null)
{
    public enum Kinds { Heading, Text, Link }
}

/// <summary>All help pages.</summary>
public static class HelpPages
{
    public const string Start = "faqStart.html", NotFound = "faq404.html", Contact = "contact.html", Privacy = "privacy.html", Terms = "terms.html";

    /// <summary>All pages by name, as <see cref="SampleWebView.LoadUrl"/> takes it.</summary>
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
            Text("Swipe over the letters of the wheel to link them into a word. Let go, and it flies to its place."),
            Head("One letter too many?"), Text("Go back over the line, and the last letter is free again."),
            Head("Nothing comes to mind?"), Text("The crossed arrows in the middle mix the letters. Another order often shows another word."),
            Head("What does this word mean?"), Text("Tap a word that you have found, and the dictionary tells you."),
        ]),
        ["hints.html"] = new("Hints",
        [
            Head("The bulb"), Text("It shows one letter."),
            Head("The magnifying glass"), Text("Choose a square, and its letter appears."),
            Head("The sparkles"), Text("They show a letter of every word at once."),
            Text("A hint that you own is free. Otherwise its price stands below it, in coins. The last two come with later levels."),
        ]),
        ["coins.html"] = new("Coins",
        [
            Text("Coins pay for hints. Some words hold coins. Quests, gifts and the last level of each place on the map bring more."),
            Head("Bonus words"), Text("Words that are not on the board count too. They go into your book, and each brings a coin when the level is won."),
            Head("A real word is refused?"), Text("Open your book of bonus words, and tap \"Missing a word?\" to enter it."),
        ]),
        ["map.html"] = new("On the map",
        [
            Head("Quests"), Text("Two small ones come every day, others grow with you. Collect their coins when they are done."),
            Head("Daily gifts"), Text("Each day that you come back brings another one, and some a spin of the lucky wheel."),
            Head("Islands"),
            Text("Each week brings another puzzle game, with islands of its own. Win a level, and a small plane takes you to the next one. "
                + "A level that you don't win costs a heart, and hearts come back with time."),
            Head("Daily puzzle"), Text("Words that run through the flower bring stars, and stars unlock stones."),
            Head("Butterflies"), Text("They live in gardens of their own. Catch them before you run out of moves."),
            Head("Postcards"),
            Text("For ten days a month a paper plane flies from postcard to postcard. Pigs hide behind the letters, and a full bar opens a gift."),
            Head("Events"), Text("Level races, combo fever and holiday quests run for a few days. The list shows how much time is left."),
            Head("Coin jar"), Text("Your wins fill it. A well-filled one can be bought, and now and then a full one is free."),
            Head("Tournament"), Text("While it runs, each word that you find in a new level brings a star. The best of twenty players win coins."),
            Head("Friends and ranking"),
            Text("Sign in with a name and a face, and you'll see friends on your map and get gifts from them. "
                + "The ranking shows who won the most points this week."),
            Head("Several computers"), Text("Play on a server, and five words in the settings bring your game to another computer."),
        ]),
        ["progress.html"] = new("My progress",
        [
            Text("The game remembers every word that you find. Leave whenever you like: the level waits as you left it. "
                + "Only levels with hearts or lives start again."),
            Text("You can replay the levels that you have won from the map. Your newest level stays as it is."),
        ]),
        ["settings.html"] = new("Sound and reminders",
        [
            Text("The gear in the corner, or Escape, opens the settings. There you can turn sound, music and reminders on and off."),
            Text("The game never runs in the background, so reminders wait until you open it again."),
        ]),
        [Contact] = new("Something is wrong",
        [
            Text("Most problems go away when you start the game again. Your progress stays."),
            Head("When you ask for help"), Text("Please include these lines:"),
            Text("Version {game_version}, level {player_level}\n{os_version}"),
        ], "showContact"),
        [Privacy] = new("Privacy",
        [
            Text("This page says what the game keeps, and what it sends."),
            Head("On this computer"),
            Text("Your levels, words, coins and settings lie in the game's own folder, and so does a list of what you did in the game. "
                + "Delete the folder, and all of that is gone."),
            Head("Who gets more?"),
            Text("Usually nobody: the game brings its own service along. "
                + "If you start it with the address of a server, you play there, and the server's owner gets what stands below."),
            Head("From everybody"),
            Text("A random number, the version, your country, how far you have come, what you do in the game, "
                + "and your whole saved game after wins, gifts and purchases."),
            Head("From those who sign in"),
            Text("Your name and your face. Friends, rivals in a tournament and everybody in the ranking see them, with your level and your points."),
            Head("What you write"),
            Text("An e-mail address for bonus codes, a comment with a rating, a word that you think is missing: they go there when you enter them."),
            Head("Never"), Text("Your files, or anything else on this computer. The game works without a network, too."),
        ]),
        [Terms] = new("Terms",
        [
            Text("What you buy is yours from the moment the shop says thank you, and it is saved at once."),
            Head("Bought once"), Text("You use up coins and packs as you play. Removed ads never come back."),
            Head("Premium"), Text("It renews until you cancel it where you bought it. What it has brought you stays yours."),
            Head("This edition"), Text("There is no store here: each purchase is a test, and no money is charged."),
        ]),
        [NotFound] = new("Not here",
        [
            Text("This page needs a network, and there is none at the moment."), Link("All help", Start),
        ]),
    };

    private static HelpPart Head(string text) => new(HelpPart.Kinds.Heading, text);
    private static HelpPart Text(string text) => new(HelpPart.Kinds.Text, text);
    private static HelpPart Link(string text, string page) => new(HelpPart.Kinds.Link, text, page);
}
