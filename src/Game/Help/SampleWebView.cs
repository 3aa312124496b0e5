using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Shows the pages of the game's help, which can contain information about the player. Web addresses open in the browser, without that information.
/// </summary>
public sealed partial class SampleWebView : Scroller
{
    private const float Spacing = 16;

    /// <summary>
    /// The message that every help page sends when it is shown. It makes the game add an event called "aa" to its usage statistics.
    /// </summary>
    private const string LoadedMessage = "event{'eventName':'aa','level':'2'}";

    /// <summary>The help pages that the player has opened. The current page is on top.</summary>
    private readonly Stack<string> history = [];

    public SampleWebView() => Size = (Card.InnerWidth + 20, 700);

    /// <summary>Called when a help page asks to be closed. The argument is always 0.</summary>
    public Action<int>? closeAction { get; set; }

    /// <summary>Called when a help page offers the player to write to the support team.</summary>
    public Action? showContact { get; set; }

    /// <summary>Called before each help page is shown, to hide the button for writing to the support team.</summary>
    public Action? hiddenContact { get; set; }

    public Action<string>? titleChanged { get; set; }

    /// <summary>Whether there was a network when a help page last asked for it: "1" for yes, "0" for no.</summary>
    public string NetworkStatus { get; private set; } = "";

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

    /// <summary>Returns to the previous page.</summary>
    public void UserClickGoBack()
    {
        if (!CanGoBack()) return;
        history.Pop();
        LoadUrl(history.Pop());
    }

    /// <summary>Handles a message from a page.</summary>
    private void HandleMessage(string message)
    {
        KeelLog.Log.Info($"CallFromJS[{message}]");
        switch (message)
        {
            case "close": closeAction?.Invoke(0); break;
            case "showContact": showContact?.Invoke(); break;
            case "hiddenContact": hiddenContact?.Invoke(); break;
            case "getNetWorkStatus": NetworkStatus = PlatformUtil.GetNetReachAble() ? "1" : "0"; break;
            default:
                if (message.StartsWith("event")) Report(message["event".Length..]);
                break;
        }
    }

    /// <param name="json">The name of the event as "eventName", and its parameters.</param>
    private static void Report(string json)
    {
        var values = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, string>>(json), null);
        if (values is not null && values.Remove("eventName", out var name)) GameAnalytics.LogEvent(name, values);
    }

    private void Show(HelpPage page)
    {
        var placeholders = new HelpPlaceholders();
        hiddenContact?.Invoke();
        titleChanged?.Invoke(page.Title);
        Content = new Column
        {
            Anchor = Anchor.Top, Pivot = (0.5f, 1), Width = RealSize.X, FitHeight = true, Spacing = Spacing, Padding = (0, 14),
            Children = [.. page.Parts.Select(part => CreateView(part, placeholders))],
        };
        Offset = Vec2.Zero;
        foreach (var message in page.LoadMessages) HandleMessage(message);
        HandleMessage(LoadedMessage);
    }

    private Node CreateView(HelpPart part, HelpPlaceholders placeholders) => part.Kind switch
    {
        HelpPart.Kinds.Heading => new Label
        {
            Text = part.Text, TextSize = Theme.Body + 4, Color = Theme.Coral.Dark, Align = Align.Left, Size = (Card.InnerWidth, 44),
        },
        HelpPart.Kinds.Link => CreateLink(part),
        _ => new Paragraph(placeholders.Fill(part.Text)) { Align = Align.Left, TextSize = Theme.Body - 2 },
    };

    private Button CreateLink(HelpPart part) => new()
    {
        Name = part.Page!, Picture = "ui/panel-blue", Size = (Card.InnerWidth, 74), Click = () => LoadUrl(part.Page!),
        Children = [
            new Label { Text = part.Text, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (Card.InnerWidth - 110, 50), X = -25 },
            new Panel { Picture = "ui/arrow-right", Color = Theme.Blue, Size = (30, 30), Anchor = Anchor.Right, X = -36 },
        ],
    };

    [GeneratedRegex("^http")]
    private static partial Regex WebAddress();
}
