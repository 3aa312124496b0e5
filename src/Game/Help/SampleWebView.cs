using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Quillet.Game;

/// <summary>Shows the pages of the game's help, and remembers the way back. Web addresses open in the browser.</summary>
public sealed partial class SampleWebView : Scroller
{
    private const float Spacing = 16;

    /// <summary>The help pages that the player has opened. The current page is on top.</summary>
    private readonly Stack<string> history = [];

    public SampleWebView() => Size = (Card.InnerWidth + 20, 700);

    /// <summary>Called when the player goes back from the first page. The argument is always 0.</summary>
    public Action<int>? closeAction { get; set; }

    /// <summary>Called before each page is shown, to hide the button for writing to the support team.</summary>
    public Action? hiddenContact { get; set; }

    /// <summary>Called when a page offers the player to write to the support team.</summary>
    public Action? showContact { get; set; }

    public Action<string>? titleChanged { get; set; }

    public bool CanGoBack() => history.Count > 1;

    /// <param name="url">The name of a help page, or a web address.</param>
    public void LoadUrl(string url)
    {
        if (WebAddress().IsMatch(url)) AddressDialog.OpenExternally(url.Replace(" ", "%20"));
        else if (HelpPages.All.TryGetValue(url, out var page))
        {
            history.Push(url);
            Show(page);
        }
        else LoadUrl(HelpPages.NotFound);
    }

    /// <summary>Returns to the previous page, or closes the help on the first one.</summary>
    public void UserClickGoBack()
    {
        if (!CanGoBack())
        {
            closeAction?.Invoke(0);
            return;
        }
        history.Pop();
        LoadUrl(history.Pop());
    }

    private void Show(HelpPage page)
    {
        hiddenContact?.Invoke();
        titleChanged?.Invoke(page.Title);
        Content = new Column
        {
            Anchor = Anchor.Top, Pivot = (0.5f, 1), Width = RealSize.X, FitHeight = true, Spacing = Spacing, Padding = (0, 14),
            Children = [.. page.Parts.Select(CreateView)],
        };
        Offset = Vec2.Zero;
        if (page.OffersContact) showContact?.Invoke();
        // Every page that is shown adds this event to the usage statistics.
        GameAnalytics.LogEvent("aa", new Dictionary<string, string> { ["level"] = "2" });
    }

    private Node CreateView(HelpPart part) => part.Kind switch
    {
        HelpPart.Kinds.Heading => new Label
        {
            Text = part.Text, TextSize = Theme.Body + 4, Color = Theme.Coral.Dark, Align = Align.Left, Size = (Card.InnerWidth, 44),
        },
        HelpPart.Kinds.Link => CreateLink(part.Text, part.Page!),
        _ => new Paragraph(FillPlaceholders(part.Text)) { Align = Align.Left, TextSize = Theme.Body - 2 },
    };

    private Button CreateLink(string text, string page) => new()
    {
        Name = page, Picture = "ui/panel-blue", Size = (Card.InnerWidth, 74), Click = () => LoadUrl(page),
        Children = [
            new Label
            {
                Text = text, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (Card.InnerWidth - 110, 50), X = -25,
            },
            new Panel { Picture = "ui/arrow-right", Color = Theme.Blue, Size = (30, 30), Anchor = Anchor.Right, X = -36 },
        ],
    };

    /// <summary>Replaces names in braces, such as "{game_version}", by facts that the support team needs.</summary>
    private static string FillPlaceholders(string text) => Placeholder().Replace(text, static match => match.Groups[1].Value switch
    {
        "game_version" => PlatformUtil.GetVersionName(),
        "player_level" => $"{Data.LevelData.CurrentAbsUnlockLevel}",
        "os_version" => RuntimeInformation.OSDescription,
        _ => "",
    });

    [GeneratedRegex("^http")]
    private static partial Regex WebAddress();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Placeholder();
}
