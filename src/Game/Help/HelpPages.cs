/*
 * Holds the help as data: a table from page name to title, parts and load messages, built once
 * when the class is first used. SampleWebView.LoadUrl looks a name up here, and its Show method
 * turns the parts into labels, paragraphs and buttons in the order of the list. A link stores just
 * the name of its target, so a click leads back into the same lookup. The player's facts aren't in
 * the table: the texts keep their names in braces, which are filled in each time a page is shown.
 */
namespace Quillet.Game;

/// <summary>The texts of the game's help.</summary>
public static class HelpPages
{
    /// <summary>
    /// The value is both the key of the page in All and the target of the link on the NotFound
    /// page. Using the constant in both places keeps them equal. A page name must not begin with
    /// "http", because LoadUrl checks for that first and would hand the name to the browser.
    /// </summary>
    public const string Start = "faqStart.html";
    /// <summary>
    /// LoadUrl falls back to this name when a name isn't in All, so the entry must stay there:
    /// without it, LoadUrl would call itself without end. The history gets this name instead of the
    /// unknown one. For example, a wrong link on Start leaves Start and NotFound in the history,
    /// and going back shows Start again.
    /// </summary>
    public const string NotFound = "faq404.html";
    /// <summary>
    /// The last link on Start leads here. Like Start, the page passes ShowContactButton as a load
    /// message. Show first hides the button and then handles the messages of the page, so a page
    /// without this message leaves the button hidden.
    /// </summary>
    public const string Contact = "contact.html";
    /// <summary>
    /// No link in All leads to this page, so it is reached by passing the name to LoadUrl. If it is
    /// the first page opened, the history has one entry and CanGoBack returns false.
    /// </summary>
    public const string Privacy = "privacy.html";
    /// <summary>
    /// As with Privacy, no link in All leads here, and the page sends no message of its own, so the
    /// contact button stays hidden.
    /// </summary>
    public const string Terms = "terms.html";

    /// <summary>The message with which a page shows the button for writing to the support team.</summary>
    private const string ShowContactButton = "showContact";

    /// <summary>All help pages by name. <see cref="SampleWebView.LoadUrl"/> opens a page by this name.</summary>
    public static IReadOnlyDictionary<string, HelpPage> All { get; } = new Dictionary<string, HelpPage>
    {
        [Start] = new("Help",
        [
            CreateText("What would you like to know?"),
            CreateLink("Finding words", "words.html"),
            CreateLink("Hints", "hints.html"),
            CreateLink("Coins and bonus words", "coins.html"),
            CreateLink("On the map", "map.html"),
            CreateLink("My progress", "progress.html"),
            CreateLink("Sound and reminders", "settings.html"),
            CreateLink("Something is wrong", Contact),
        ], ShowContactButton),
        ["words.html"] = new("Finding words",
        [
            CreateText("Swipe over the letters of the wheel to link them into a word. Let go, and it flies to its place."),
            .. CreateSection("One letter too many?", "Go back over the line, and the last letter is free again."),
            .. CreateSection("Nothing comes to mind?", "The crossed arrows in the middle mix the letters. Another order often shows another word."),
            .. CreateSection("What does this word mean?", "Tap a word that you have found, and the dictionary tells you."),
        ]),
        ["hints.html"] = new("Hints",
        [
            .. CreateSection("The bulb", "It shows one letter."),
            .. CreateSection("The magnifying glass", "Choose a square, and its letter appears."),
            .. CreateSection("The sparkles", "They show a letter of every word at once."),
            CreateText("A hint that you own is free. Otherwise its price stands below it, in coins. The last two come with later levels."),
        ]),
        ["coins.html"] = new("Coins",
        [
            CreateText("Coins pay for hints. Some words hold coins. Quests, gifts and the last level of each place on the map bring more."),
            .. CreateSection("Bonus words",
                "Words that are not on the board count too. They go into your book, and each brings a coin when the level is won."),
            .. CreateSection("A real word is refused?", "Open your book of bonus words, and tap \"Missing a word?\" to enter it."),
        ]),
        ["map.html"] = new("On the map",
        [
            .. CreateSection("Quests", "Two small ones come every day, others grow with you. Collect their coins when they are done."),
            .. CreateSection("Daily gifts", "Each day that you come back brings another one, and some a spin of the lucky wheel."),
            .. CreateSection("Islands",
                "Each week brings another puzzle game, with islands of its own. Win a level, and a small plane takes you to the next one. "
                    + "A level that you don't win costs a heart, and hearts come back with time."),
            .. CreateSection("Daily puzzle", "Words that run through the flower bring stars, and stars unlock stones."),
            .. CreateSection("Butterflies", "They live in gardens of their own. Catch them before you run out of moves."),
            .. CreateSection("Postcards",
                "For ten days a month a paper plane flies from postcard to postcard. Pigs hide behind the letters, and a full bar opens a gift."),
            .. CreateSection("Events", "Level races, combo fever and holiday quests run for a few days. The list shows how much time is left."),
            .. CreateSection("Coin jar", "Your wins fill it. A well-filled one can be bought, and now and then a full one is free."),
            .. CreateSection("Tournament",
                "While it runs, each word that you find in a new level brings a star. The best of twenty players win coins."),
            .. CreateSection("Friends and ranking",
                "Sign in with a name and a face, and you'll see friends on your map and get gifts from them. "
                    + "The ranking shows who won the most points this week."),
            .. CreateSection("Several computers", "Play on a server, and five words in the settings bring your game to another computer."),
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
            .. CreateSection("When you ask for help", "Please include these lines:"),
            CreateText("Version {game_version}, level {player_level}\n{os_version}"),
        ], ShowContactButton),
        [Privacy] = new("Privacy",
        [
            CreateText("This page says what the game keeps, and what it sends."),
            .. CreateSection("On this computer",
                "Your levels, words, coins and settings lie in the game's own folder, and so does a list of what you did in the game. "
                    + "Delete the folder, and all of that is gone."),
            .. CreateSection("Who gets more?",
                "Usually nobody: the game brings its own service along. "
                    + "If you start it with the address of a server, you play there, and the server's owner gets what stands below."),
            .. CreateSection("From everybody",
                "A random number, the version, your country, how far you have come, what you do in the game, "
                    + "and your whole saved game after wins, gifts and purchases."),
            .. CreateSection("From those who sign in",
                "Your name and your face. Friends, rivals in a tournament and everybody in the ranking see them, with your level and your points."),
            .. CreateSection("What you write",
                "An e-mail address for bonus codes, a comment with a rating, a word that you think is missing: they go there when you enter them."),
            .. CreateSection("Never", "Your files, or anything else on this computer. The game works without a network, too."),
        ]),
        [Terms] = new("Terms",
        [
            CreateText("What you buy is yours from the moment the shop says thank you, and it is saved at once."),
            .. CreateSection("Bought once", "You use up coins and packs as you play. Removed ads never come back."),
            .. CreateSection("Premium", "It renews until you cancel it where you bought it. What it has brought you stays yours."),
            .. CreateSection("This edition", "There is no store here: each purchase is a test, and no money is charged."),
        ]),
        [NotFound] = new("Not here",
        [
            CreateText("This page needs a network, and there is none at the moment."),
            CreateLink("All help", Start),
        ]),
    };

    /// <summary>Creates a heading with a text below it.</summary>
    private static HelpPart[] CreateSection(string heading, string text) => [new(HelpPart.Kinds.Heading, heading), CreateText(text)];

    /// <summary>
    /// Only parts of this kind go through HelpPlaceholders.Fill, and that includes the texts below
    /// headings, because CreateSection calls this method. "Level {player_level}" becomes "Level 12"
    /// for a player whose newest level is 12. A misspelled name in braces vanishes without an
    /// error.
    /// </summary>
    private static HelpPart CreateText(string text) => new(HelpPart.Kinds.Text, text);
    /// <summary>
    /// The page must be a key of All, in the same upper and lower case. Nothing checks this when
    /// the table is built: a click on a link to "Hints.html" instead of "hints.html" would show the
    /// NotFound page. The text of a link is shown as it stands, so names in braces would stay
    /// visible.
    /// </summary>
    private static HelpPart CreateLink(string text, string page) => new(HelpPart.Kinds.Link, text, page);
}
