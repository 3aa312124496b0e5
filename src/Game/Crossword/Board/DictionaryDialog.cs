using Newtonsoft.Json;
using Quillet.Service;

namespace Quillet.Game;

/// <summary>What words mean, a page for each: one word, two as tabs, or a whole list with arrows.</summary>
public sealed class DictionaryDialog : Dialog
{
    /// <summary>Under this name the caller hands over the words.</summary>
    public const string DictionaryDialogExtraObjectKey = "DictionaryDialogExtraObjectKey";

    private const int timeout = 30;
    private const string timeoutString = "timeoutError";
    private const float animationDuration = 0.3f;
    private const float PageHeight = 460;
    private const string Missing = "The dictionary doesn't know this word yet.";

    private readonly Card card = new(" ", Theme.Purple);
    private readonly PageView aPageView = new() { Size = (Card.InnerWidth + 40, PageHeight), Enabled = false };
    private readonly List<Label> pages = [];
    private readonly Label m_numberText = new() { TextSize = Theme.Body, Color = Theme.SoftInk, Size = (150, 60) };
    private readonly Panel m_loadingObj = LoadingSign();
    private readonly Paragraph m_errorObj = new("The dictionary can't be reached.") { Color = Theme.Coral.Dark, Active = false };
    private Button leftButton = null!, rightButton = null!;

    private List<string> m_passedDatas = [];
    private List<QuilletServerDicWord>? m_requestedObjs;
    private Request? httpWebRequest;
    private bool m_animationFinished;

    public int CurrentIndex { get; private set => field = Math.Clamp(value, 0, Math.Max(m_passedDatas.Count - 1, 0)); }

    private bool IsList => dialogType == DialogType.DictionaryListDialog;
    /// <summary>Opened from the button, it begins with the word that was found last.</summary>
    private static bool BeginsWithLast => LevelMaster.instance.Exists() && LevelMaster.instance.gamePtr.m_needReverseDicOrder;

    public static void Open(DialogType type, IReadOnlyList<string> words) =>
        DialogController.instance?.ShowDialog(type, new DialogParams().putExtraObject(DictionaryDialogExtraObjectKey, words.ToList()));

    public void PrePage() => Turn(CurrentIndex - 1);
    public void NextPage() => Turn(CurrentIndex + 1);

    public void pageChanged(int index)
    {
        CurrentIndex = index;
        ShowPlace();
    }

    public override void RefreshData()
    {
        m_passedDatas = dialogParams?.getExtraObject(DictionaryDialogExtraObjectKey, null) as List<string> ?? [];
        KeelLog.Log.Info($"DictionaryDialog {string.Join(",", m_passedDatas)}");
        if (m_passedDatas.Count == 0) return;
        foreach (var _ in m_passedDatas) aPageView.Content.Add(Page());
        aPageView.OnPageChanged = pageChanged;
        if (IsList && BeginsWithLast) CurrentIndex = m_passedDatas.Count - 1;
        aPageView.pageTo(CurrentIndex);
        ShowPlace();
        Ask();
    }

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(new Panel { Picture = "ui/panel-blue", Size = (Card.InnerWidth + 40, PageHeight + 20), Children = [aPageView, m_loadingObj] });
        card.Add(m_errorObj);
        (leftButton, rightButton) = IsList ? (Arrow("ui/arrow-left", PrePage), Arrow("ui/arrow-right", NextPage)) : (Tab(PrePage), Tab(NextPage));
        card.Add(new Row
        {
            Name = "Places", FitWidth = true, FitHeight = true, Spacing = 20,
            Children = IsList ? [leftButton, m_numberText, rightButton] : [leftButton, rightButton],
        });
        return card;
    }

    protected override void ShowComplete()
    {
        (aPageView.Enabled, m_animationFinished) = (true, true);
        ShowMeanings();
    }

    protected override void OnDialogDestroy() => httpWebRequest?.Abort();

    private void Turn(int index)
    {
        CurrentIndex = index;
        ShowPlace();
        aPageView.PageToAnimation(CurrentIndex, animationDuration);
    }

    private void ShowPlace()
    {
        var (index, count) = (CurrentIndex, m_passedDatas.Count);
        card.Title = m_passedDatas[index].ToUpperInvariant();
        if (IsList)
        {
            m_numberText.Text = $"{index + 1}/{count}";
            // They keep their places, so that the number between them does too.
            (leftButton.Alpha, leftButton.Interactable) = index > 0 ? (1, true) : (0, false);
            (rightButton.Alpha, rightButton.Interactable) = index < count - 1 ? (1, true) : (0, false);
            return;
        }
        card.FindDeep("Places")!.Active = count > 1;
        if (count < 2) return;
        (leftButton.Text, rightButton.Text) = (m_passedDatas[0].ToUpperInvariant(), m_passedDatas[1].ToUpperInvariant());
        (leftButton.Interactable, rightButton.Interactable) = (index == 1, index == 0);
    }

    // ---- the answer ----

    private void Ask()
    {
        // GiveUp comes first.
        var request = new Request(Const.DICTIONARY_URL) { Form = [("word", string.Join(",", m_passedDatas))], TimeOut = 2 * timeout };
        httpWebRequest = Stage.Web.Send(request, answer =>
        {
            httpWebRequest = null;
            if (this.Exists()) Take(answer);
        });
        After(timeout, GiveUp);
    }

    private void GiveUp()
    {
        if (httpWebRequest is not { IsDone: false }) return;
        httpWebRequest.Abort();
        Fail(timeoutString);
        Close();
    }

    private void Take(Request answer)
    {
        if (!answer.Succeeded)
        {
            KeelLog.Log.Info($"{answer.Address} {answer.Error}");
            Fail(answer.Error!);
        }
        else if (answer.Text == "") Fail("respone code -101");
        else
        {
            try { m_requestedObjs = JsonConvert.DeserializeObject<QuilletServerDicData>(answer.Text)?.Data; }
            catch (JsonException) { }
            if (m_requestedObjs is null) Fail("respone code -102");
            else ShowMeanings();
        }
    }

    private void Fail(string error)
    {
        (m_errorObj.Active, m_loadingObj.Active) = (true, false);
        pages[0].Text = error;
    }

    /// <summary>Once both the answer and the dialog have arrived.</summary>
    private void ShowMeanings()
    {
        if (!m_animationFinished || m_requestedObjs is null) return;
        m_loadingObj.Active = false;
        for (var i = 0; i < pages.Count; i++) pages[i].Text = Meanings(m_passedDatas[i].ToLowerInvariant(), m_requestedObjs);
        m_requestedObjs = null;
    }

    private static string Meanings(string word, List<QuilletServerDicWord> answer)
    {
        var found = answer.Find(entry => entry.Word == word)?.Def;
        var lines = found is null
            ? [Line(Missing)]
            : found.Select((meaning, i) => Line($"{i + 1}. ({meaning.Pos?.GetValueOrDefault("name")}) {meaning.Txt}"));
        return $"<size=40> </size>\n<size=40>{word}</size>\n{string.Concat(lines)}"
            + "<size=20> </size>\n<size=30><color=#4F4D55D1>powered by WordNet\n</color></size>";

        static string Line(string text) => $"<size=16> </size>\n<size=34>{text}</size>\n";
    }

    // ---- pieces ----

    private Scroller Page()
    {
        var text = new Paragraph("") { Name = "Text_Des_1", Align = Align.Left };
        pages.Add(text);
        return new() { Content = new Column { FitHeight = true, Width = Card.InnerWidth, Children = [text] } };
    }

    private static Button Arrow(Picture sign, Action click) => new()
    {
        Picture = Theme.Purple.Round, Icon = sign, Size = (92, 92), Click = click,
    };

    private static Button Tab(Action click) => new(Theme.Purple, "", Theme.Body)
    {
        Picture = Theme.Purple.Small, DisabledPicture = Theme.Grey.Small, Size = (220, 72), Click = click,
    };

    private static Panel LoadingSign()
    {
        var sign = new Panel { Picture = "ui/ring", Size = (90, 90), Color = Theme.Purple, Fill = 0.3f, FillFrom = FillFrom.Clockwise };
        sign.RotateTo(-360, 1.1f).Ease(Ease.Linear).Loop();
        return sign;
    }
}
