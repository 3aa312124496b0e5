using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>Shows the meanings of words, a page for each. Two words have tabs; a longer list has arrows and a page number.</summary>
public sealed class DictionaryDialog : Dialog
{
    /// <summary>Key of the dialog parameter that holds the list of words.</summary>
    public const string WordsKey = "DictionaryDialogExtraObjectKey";

    /// <summary>In seconds.</summary>
    private const int timeout = 30;

    private const string timeoutString = "timeoutError";
    private const float animationDuration = 0.3f;
    private const float PageHeight = 460;
    private const string NoMeaningText = "The dictionary doesn't know this word yet.";

    private readonly Card card = new(" ", Theme.Purple);
    private readonly PageView aPageView = new() { Size = (Card.InnerWidth + 40, PageHeight), Enabled = false };
    private readonly List<Label> pages = [];
    private readonly Label m_numberText = new() { TextSize = Theme.Body, Color = Theme.SoftInk, Size = (150, 60) };
    private readonly Panel m_loadingObj = CreateLoadingIcon();
    private readonly Paragraph m_errorObj = new("The dictionary can't be reached.") { Color = Theme.Coral.Dark, Active = false };
    private Button leftButton = null!, rightButton = null!;

    private List<string> m_passedDatas = [];
    private List<QuilletServerDicWord>? m_requestedObjs;
    private Request? httpWebRequest;
    private bool m_animationFinished;

    public int CurrentIndex { get; private set => field = Math.Clamp(value, 0, Math.Max(m_passedDatas.Count - 1, 0)); }

    private bool IsList => dialogType == DialogType.DictionaryListDialog;

    /// <summary>Whether the list opens at the word that was found last.</summary>
    private static bool OpensAtLatestWord => LevelMaster.instance.Exists() && LevelMaster.instance.gamePtr.m_needReverseDicOrder;

    public static void Open(DialogType type, IReadOnlyList<string> words) =>
        DialogController.instance?.ShowDialog(type, new DialogParams().putExtraObject(WordsKey, words.ToList()));

    public void PreviousPage() => ShowPage(CurrentIndex - 1);
    public void NextPage() => ShowPage(CurrentIndex + 1);

    public void OnPageChanged(int index)
    {
        CurrentIndex = index;
        UpdateNavigation();
    }

    public override void RefreshData()
    {
        m_passedDatas = dialogParams?.getExtraObject(WordsKey, null) as List<string> ?? [];
        KeelLog.Log.Info($"DictionaryDialog {string.Join(",", m_passedDatas)}");
        if (m_passedDatas.Count == 0) return;
        foreach (var _ in m_passedDatas) aPageView.Content.Add(CreatePage());
        aPageView.OnPageChanged = OnPageChanged;
        if (IsList && OpensAtLatestWord) CurrentIndex = m_passedDatas.Count - 1;
        aPageView.pageTo(CurrentIndex);
        UpdateNavigation();
        RequestMeanings();
    }

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(new Panel { Picture = "ui/panel-blue", Size = (Card.InnerWidth + 40, PageHeight + 20), Children = [aPageView, m_loadingObj] });
        card.Add(m_errorObj);
        (leftButton, rightButton) = IsList
            ? (CreateArrowButton("ui/arrow-left", PreviousPage), CreateArrowButton("ui/arrow-right", NextPage))
            : (CreateTabButton(PreviousPage), CreateTabButton(NextPage));
        card.Add(new Row
        {
            Name = "Places", FitWidth = true, FitHeight = true, Spacing = 20,
            Children = IsList ? [leftButton, m_numberText, rightButton] : [leftButton, rightButton],
        });
        return card;
    }

    protected override void OnAppeared()
    {
        aPageView.Enabled = true;
        m_animationFinished = true;
        ShowMeanings();
    }

    protected override void OnDialogDestroy() => httpWebRequest?.Abort();

    private void ShowPage(int index)
    {
        CurrentIndex = index;
        UpdateNavigation();
        aPageView.PageToAnimation(CurrentIndex, animationDuration);
    }

    /// <summary>Shows the current page's word in the title, and updates the tabs, or the arrows with the page number.</summary>
    private void UpdateNavigation()
    {
        var index = CurrentIndex;
        var count = m_passedDatas.Count;
        card.Title = m_passedDatas[index].ToUpperInvariant();
        if (IsList)
        {
            m_numberText.Text = $"{index + 1}/{count}";
            SetArrowVisible(leftButton, index > 0);
            SetArrowVisible(rightButton, index < count - 1);
            return;
        }
        card.FindDeep("Places")!.Active = count > 1;
        if (count < 2) return;
        leftButton.Text = m_passedDatas[0].ToUpperInvariant();
        rightButton.Text = m_passedDatas[1].ToUpperInvariant();
        leftButton.Interactable = index == 1;
        rightButton.Interactable = index == 0;
    }

    /// <summary>Hides an arrow by its alpha, so that it keeps its space in the row and the page number doesn't move.</summary>
    private static void SetArrowVisible(Button arrow, bool isVisible)
    {
        arrow.Alpha = isVisible ? 1 : 0;
        arrow.Interactable = isVisible;
    }

    // ---- request and response ----

    private void RequestMeanings()
    {
        // The request's own timeout is longer, so that GiveUp always comes first and can say what happened.
        var request = new Request(Const.DictionaryUrl) { Form = [("word", string.Join(",", m_passedDatas))], TimeoutSeconds = 2 * timeout };
        httpWebRequest = Stage.Web.Send(request, response =>
        {
            httpWebRequest = null;
            if (this.Exists()) HandleResponse(response);
        });
        After(timeout, GiveUp);
    }

    private void GiveUp()
    {
        if (httpWebRequest is not { IsDone: false }) return;
        httpWebRequest.Abort();
        ShowError(timeoutString);
        Close();
    }

    private void HandleResponse(Request response)
    {
        if (!response.Succeeded)
        {
            KeelLog.Log.Info($"{response.Address} {response.Error}");
            ShowError(response.Error!);
        }
        else if (response.Text == "") ShowError("respone code -101");
        else
        {
            try { m_requestedObjs = JsonConvert.DeserializeObject<QuilletServerDicData>(response.Text)?.Data; }
            catch (JsonException) { }
            if (m_requestedObjs is null) ShowError("respone code -102");
            else ShowMeanings();
        }
    }

    private void ShowError(string error)
    {
        m_errorObj.Active = true;
        m_loadingObj.Active = false;
        pages[0].Text = error;
    }

    /// <summary>Fills the pages once both the response has arrived and the dialog has finished opening.</summary>
    private void ShowMeanings()
    {
        if (!m_animationFinished || m_requestedObjs is null) return;
        m_loadingObj.Active = false;
        for (var i = 0; i < pages.Count; i++) pages[i].Text = FormatMeanings(m_passedDatas[i].ToLowerInvariant(), m_requestedObjs);
        m_requestedObjs = null;
    }

    private static string FormatMeanings(string word, List<QuilletServerDicWord> entries)
    {
        var meanings = entries.Find(entry => entry.Word == word)?.Def;
        var lines = meanings is null
            ? [FormatLine(NoMeaningText)]
            : meanings.Select((meaning, i) => FormatLine($"{i + 1}. ({meaning.Pos?.GetValueOrDefault("name")}) {meaning.Txt}"));
        return $"<size=40> </size>\n<size=40>{word}</size>\n{string.Concat(lines)}"
            + "<size=20> </size>\n<size=30><color=#4F4D55D1>powered by WordNet\n</color></size>";

        static string FormatLine(string text) => $"<size=16> </size>\n<size=34>{text}</size>\n";
    }

    // ---- parts of the dialog ----

    private Scroller CreatePage()
    {
        var text = new Paragraph("") { Name = "Text_Des_1", Align = Align.Left };
        pages.Add(text);
        return new() { Content = new Column { FitHeight = true, Width = Card.InnerWidth, Children = [text] } };
    }

    private static Button CreateArrowButton(Picture icon, Action click) => new()
    {
        Picture = Theme.Purple.Round, Icon = icon, Size = (92, 92), Click = click,
    };

    private static Button CreateTabButton(Action click) => new(Theme.Purple, "", Theme.Body)
    {
        Picture = Theme.Purple.Small, DisabledPicture = Theme.Grey.Small, Size = (220, 72), Click = click,
    };

    private static Panel CreateLoadingIcon()
    {
        var ring = new Panel { Picture = "ui/ring", Size = (90, 90), Color = Theme.Purple, Fill = 0.3f, FillFrom = FillFrom.Clockwise };
        ring.RotateTo(-360, 1.1f).Ease(Ease.Linear).Loop();
        return ring;
    }
}
