namespace Quillet.Game;

/// <summary>A page of the game's help.</summary>
/// <param name="LoadMessages">The messages that the page sends to its <see cref="SampleWebView"/> when it is shown.</param>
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
            CreateText("What would you like to know?"),
            CreateLink("Finding words", "words.html"), CreateLink("Hints", "hints.html"), CreateLink("Coins and bonus words", "coins.html"),
            CreateLink("On the map", "map.html"), CreateLink("My progress", "progress.html"), CreateLink("Sound and reminders", "settings.html"),
            CreateLink("Something is wrong", Contact),
        ], "showContact"),
        ["words.html"] = new("Finding words",
        [
            CreateText("Swipe over the letters of the wheel to link them into a word. Let go, and it flies to its place."),
            CreateHeading("One letter too many?"), CreateText("Go back over the line, and the last letter is free again."),
            CreateHeading("Nothing comes to mind?"), CreateText("The crossed arrows in the middle mix the letters. Another order often shows another word."),
            CreateHeading("What does this word mean?"), CreateText("Tap a word that you have found, and the dictionary tells you."),
        ]),
        ["hints.html"] = new("Hints",
        [
            CreateHeading("The bulb"), CreateText("It shows one letter."),
            CreateHeading("The magnifying glass"), CreateText("Choose a square, and its letter appears."),
            CreateHeading("The sparkles"), CreateText("They show a letter of every word at once."),
            CreateText("A hint that you own is free. Otherwise its price stands below it, in coins. The last two come with later levels."),
        ]),
        ["coins.html"] = new("Coins",
        [
            CreateText("Coins pay for hints. Some words hold coins. Quests, gifts and the last level of each place on the map bring more."),
            CreateHeading("Bonus words"),
            CreateText("Words that are not on the board count too. They go into your book, and each brings a coin when the level is won."),
            CreateHeading("A real word is refused?"), CreateText("Open your book of bonus words, and tap \"Missing a word?\" to enter it."),
        ]),
        ["map.html"] = new("On the map",
        [
            CreateHeading("Quests"), CreateText("Two small ones come every day, others grow with you. Collect their coins when they are done."),
            CreateHeading("Daily gifts"), CreateText("Each day that you come back brings another one, and some a spin of the lucky wheel."),
            CreateHeading("Islands"),
            CreateText("Each week brings another puzzle game, with islands of its own. Win a level, and a small plane takes you to the next one. "
                + "A level that you don't win costs a heart, and hearts come back with time."),
            CreateHeading("Daily puzzle"), CreateText("Words that run through the flower bring stars, and stars unlock stones."),
            CreateHeading("Butterflies"), CreateText("They live in gardens of their own. Catch them before you run out of moves."),
            CreateHeading("Postcards"),
            CreateText("For ten days a month a paper plane flies from postcard to postcard. Pigs hide behind the letters, and a full bar opens a gift."),
            CreateHeading("Events"), CreateText("Level races, combo fever and holiday quests run for a few days. The list shows how much time is left."),
            CreateHeading("Coin jar"), CreateText("Your wins fill it. A well-filled one can be bought, and now and then a full one is free."),
            CreateHeading("Tournament"),
            CreateText("While it runs, each word that you find in a new level brings a star. The best of twenty players win coins."),
            CreateHeading("Friends and ranking"),
            CreateText("Sign in with a name and a face, and you'll see friends on your map and get gifts from them. "
                + "The ranking shows who won the most points this week."),
            CreateHeading("Several computers"), CreateText("Play on a server, and five words in the settings bring your game to another computer."),
        ]),
        ["progress.html"] = new("My progress",
        [
            CreateText("The game remembers every word that you find. Leave whenever you like: the level waits as you left it. "
                + "Only levels with hearts or lives start again."),
            CreateText("You can replay the levels that you have won from the map. Your newest level stays as it is."),
        ]),
        ["settings.html"] = new("Sound and reminders",
        [
            CreateText("The gear in the corner, or Escape, opens the settings. There you can turn sound, music and reminders on and off."),
            CreateText("The game never runs in the background, so reminders wait until you open it again."),
        ]),
        [Contact] = new("Something is wrong",
        [
            CreateText("Most problems go away when you start the game again. Your progress stays."),
            CreateHeading("When you ask for help"), CreateText("Please include these lines:"),
            CreateText("Version {game_version}, level {player_level}\n{os_version}"),
        ], "showContact"),
        [Privacy] = new("Privacy",
        [
            CreateText("This page says what the game keeps, and what it sends."),
            CreateHeading("On this computer"),
            CreateText("Your levels, words, coins and settings lie in the game's own folder, and so does a list of what you did in the game. "
                + "Delete the folder, and all of that is gone."),
            CreateHeading("Who gets more?"),
            CreateText("Usually nobody: the game brings its own service along. "
                + "If you start it with the address of a server, you play there, and the server's owner gets what stands below."),
            CreateHeading("From everybody"),
            CreateText("A random number, the version, your country, how far you have come, what you do in the game, "
                + "and your whole saved game after wins, gifts and purchases."),
            CreateHeading("From those who sign in"),
            CreateText("Your name and your face. Friends, rivals in a tournament and everybody in the ranking see them, with your level and your points."),
            CreateHeading("What you write"),
            CreateText("An e-mail address for bonus codes, a comment with a rating, a word that you think is missing: they go there when you enter them."),
            CreateHeading("Never"), CreateText("Your files, or anything else on this computer. The game works without a network, too."),
        ]),
        [Terms] = new("Terms",
        [
            CreateText("What you buy is yours from the moment the shop says thank you, and it is saved at once."),
            CreateHeading("Bought once"), CreateText("You use up coins and packs as you play. Removed ads never come back."),
            CreateHeading("Premium"), CreateText("It renews until you cancel it where you bought it. What it has brought you stays yours."),
            CreateHeading("This edition"), CreateText("There is no store here: each purchase is a test, and no money is charged."),
        ]),
        [NotFound] = new("Not here",
        [
            CreateText("This page needs a network, and there is none at the moment."), CreateLink("All help", Start),
        ]),
    };

    private static HelpPart CreateHeading(string text) => new(HelpPart.Kinds.Heading, text);
    private static HelpPart CreateText(string text) => new(HelpPart.Kinds.Text, text);
    private static HelpPart CreateLink(string text, string page) => new(HelpPart.Kinds.Link, text, page);
}
