using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Quillet.Game;

/// <summary>
/// Shows one help page after the other, and answers what they ask for. Our own pages are told what the player plays on and how
/// far they are; everything else opens outside the game and learns nothing.
/// </summary>
public sealed partial class SampleWebView : Scroller
{
    private const float Spacing = 16;
    /// <summary>Every page says so when it is there. Reports know it by this name.</summary>
    private const string Loaded = "event{'eventName':'aa','level':'2'}";

    private readonly Stack<string> history = [];
    private Dictionary<string, string> facts = [];

    public SampleWebView() => Size = (Card.InnerWidth + 20, 700);

    /// <summary>Raised with 0 when the page asks to close.</summary>
    public Action<int>? closeAction { get; set; }
    public Action? showContact { get; set; }
    public Action? hiddenContact { get; set; }
    public Action<string>? titleChanged { get; set; }

    /// <summary>What the page was told last: "1" with a network, "0" without.</summary>
    public string NetworkStatus { get; private set; } = "";

    public bool CanGoBack() => history.Count > 1;

    /// <summary>The name of one of our pages, or an address on the web.</summary>
    public void LoadUrl(string aUrl)
    {
        if (Http().IsMatch(aUrl)) AddressDialog.OpenExternally(aUrl.Replace(" ", "%20"));
        else if (!HelpPages.All.ContainsKey(aUrl)) LoadErrorPage();
        else
        {
            history.Push(aUrl);
            Show(HelpPages.All[aUrl]);
        }
    }

    public void LoadErrorPage() => LoadUrl(HelpPages.NotFound);
    public void LoadContactUs() => LoadUrl(HelpPages.Contact);

    public void GoBack()
    {
        if (!CanGoBack()) return;
        history.Pop();
        LoadUrl(history.Pop());
    }

    /// <summary>The page decides what back means; ours go to where the player came from.</summary>
    public void UserClickGoBack() => GoBack();

    /// <summary>A message from a page.</summary>
    public void CallFromJS(string message)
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

    public static void LogEventToPlatForm(string eventName, IReadOnlyDictionary<string, string> parameters) => GameAnalytics.LogEvent(eventName, parameters);

    private static void Report(string json)
    {
        var values = CUtils.TryOrDefault(() => JsonConvert.DeserializeObject<Dictionary<string, string>>(json), null);
        if (values is not null && values.Remove("eventName", out var name)) LogEventToPlatForm(name, values);
    }

    private void Show(HelpPage page)
    {
        facts = Facts();
        hiddenContact?.Invoke();
        titleChanged?.Invoke(page.Title);
        Content = new Column
        {
            Anchor = Anchor.Top, Pivot = (0.5f, 1), Width = RealSize.X, FitHeight = true, Spacing = Spacing, Padding = (0, 14),
            Children = [.. page.Parts.Select(Make)],
        };
        Offset = Vec2.Zero;
        foreach (var message in page.LoadMessages) CallFromJS(message);
        CallFromJS(Loaded);
    }

    private Node Make(HelpPart part) => part.Kind switch
    {
        HelpPart.Kinds.Heading => new Label
        {
            Text = part.Text, TextSize = Theme.Body + 4, Color = Theme.Coral.Dark, Align = Align.Left, Size = (Card.InnerWidth, 44),
        },
        HelpPart.Kinds.Link => Link(part),
        _ => new Paragraph(Fact().Replace(part.Text, match => facts.GetValueOrDefault(match.Groups[1].Value, "")))
        {
            Align = Align.Left, TextSize = Theme.Body - 2,
        },
    };

    private Button Link(HelpPart part) => new()
    {
        Name = part.Page!, Picture = "ui/panel-blue", Size = (Card.InnerWidth, 74), Click = () => LoadUrl(part.Page!),
        Children = [
            new Label { Text = part.Text, TextSize = Theme.Body, Color = Theme.Ink, Align = Align.Left, Size = (Card.InnerWidth - 110, 50), X = -25 },
            new Panel { Picture = "ui/arrow-right", Color = Theme.Blue, Size = (30, 30), Anchor = Anchor.Right, X = -36 },
        ],
    };

    /// <summary>What our own pages may show.</summary>
    private static Dictionary<string, string> Facts()
    {
        var data = Data;
        return new()
        {
            ["device_id"] = PlatformUtil.GetDeviceId(),
            ["os_version"] = System.Runtime.InteropServices.RuntimeInformation.OSDescription,
            ["game_version"] = PlatformUtil.GetVersionName(),
            ["location"] = PlatformUtil.GetNativeCountry(),
            ["player_tag"] = data.BusinessData.PlayerTag,
            ["player_gold"] = $"{data.CurrencyData.CurrentBalance}",
            ["player_item_gold"] = $"{data.SkillData.PropTotalcoin}",
            ["player_login_days"] = $"{PlayerInfoUtils.GetLoginContinueDay()}",
            ["player_level"] = $"{data.LevelData.CurrentAbsUnlockLevel}",
            ["is_pay"] = data.PlayerData.IsBuy ? "1" : "0",
        };
    }

    [GeneratedRegex("^http")]
    private static partial Regex Http();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Fact();
}
