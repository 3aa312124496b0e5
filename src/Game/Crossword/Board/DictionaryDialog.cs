namespace Quillet.Game;

/// <summary>Shows the meanings of words, one word per page.</summary>
public sealed class DictionaryDialog : Dialog
{
    /// <summary>The key of the dialog parameter that contains the words.</summary>
    private const string WordsKey = "DictionaryDialogExtraObjectKey";

    /// <summary>Seconds after which the dialog stops waiting for the dictionary service.</summary>
    private const int Timeout = 30;

    private const string TimeoutError = "timeoutError";
    private const float PageTurnDuration = 0.3f;
    private const float PageHeight = 460;

    private readonly Card card = new(" ", Theme.Purple);
    private readonly PageView pageView = new() { Size = (Card.InnerWidth + 40, PageHeight), Enabled = false };
    private readonly List<Label> pages = [];
    private readonly Panel loadingIcon = CreateLoadingIcon();
    private readonly Paragraph errorMessage = new("The dictionary can't be reached.")
    {
        Color = Theme.Coral.Dark, Active = false,
    };

    private DictionaryNavigation navigation = null!;

    private List<string> words = [];
    private Request? pendingRequest;

    /// <summary>The meanings that have arrived, but aren't shown yet.</summary>
    private WordMeanings? receivedMeanings;

    private bool isFullyOpen;

    private int CurrentIndex { get; set => field = Math.Clamp(value, 0, Math.Max(words.Count - 1, 0)); }

    /// <summary>Whether the dialog lists all found words, and not only those that the player has clicked.</summary>
    private bool IsList => dialogType == DialogType.DictionaryListDialog;

    /// <summary>Whether the dialog opens at the word that was found last.</summary>
    private static bool ShouldOpenAtLatestWord =>
        LevelMaster.Instance.Exists() && LevelMaster.Instance.gamePtr.m_needReverseDicOrder;

    public static void Open(DialogType type, IReadOnlyList<string> words) =>
        DialogController.Instance?.ShowDialog(type, new DialogParams().putExtraObject(WordsKey, words.ToList()));

    public override void RefreshData()
    {
        words = dialogParams?.getExtraObject(WordsKey, null) as List<string> ?? [];
        KeelLog.Log.Info($"DictionaryDialog {string.Join(",", words)}");
        if (words.Count == 0) return;
        foreach (var _ in words) pageView.Content.Add(CreatePage());
        pageView.OnPageChanged = OnPageChanged;
        if (IsList && ShouldOpenAtLatestWord) CurrentIndex = words.Count - 1;
        pageView.pageTo(CurrentIndex);
        UpdateNavigation();
        RequestMeanings();
    }

    protected override Node CreateView()
    {
        card.Close = ClickClose;
        card.Add(new Panel
        {
            Picture = "ui/panel-blue", Size = (Card.InnerWidth + 40, PageHeight + 20), Children = [pageView, loadingIcon],
        });
        card.Add(errorMessage);
        navigation = card.Add(new DictionaryNavigation(IsList, ShowPreviousPage, ShowNextPage));
        return card;
    }

    protected override void OnAppeared()
    {
        pageView.Enabled = true;
        isFullyOpen = true;
        ShowMeanings();
    }

    protected override void OnDialogDestroy() => pendingRequest?.Abort();

    private void ShowPreviousPage() => ShowPage(CurrentIndex - 1);
    private void ShowNextPage() => ShowPage(CurrentIndex + 1);

    private void ShowPage(int index)
    {
        CurrentIndex = index;
        UpdateNavigation();
        pageView.PageToAnimation(CurrentIndex, PageTurnDuration);
    }

    private void OnPageChanged(int index)
    {
        CurrentIndex = index;
        UpdateNavigation();
    }

    /// <summary>Shows the current word in the title, and updates the buttons that change the page.</summary>
    private void UpdateNavigation()
    {
        card.Title = words[CurrentIndex].ToUpperInvariant();
        navigation.Show(words, CurrentIndex);
    }

    // ---- request and response ----

    private void RequestMeanings()
    {
        // The request may take longer than the dialog waits, so that the dialog can show its own message first.
        var request = new Request(Const.DictionaryUrl)
        {
            Form = [("word", string.Join(",", words))], TimeoutSeconds = 2 * Timeout,
        };
        pendingRequest = Stage.Web.Send(request, response =>
        {
            pendingRequest = null;
            if (this.Exists()) HandleResponse(response);
        });
        After(Timeout, GiveUp);
    }

    private void GiveUp()
    {
        if (pendingRequest is not { IsDone: false }) return;
        pendingRequest.Abort();
        ShowError(TimeoutError);
        Close();
    }

    private void HandleResponse(Request response)
    {
        if (!response.Succeeded)
        {
            KeelLog.Log.Info($"{response.Address} {response.Error}");
            ShowError(response.Error!);
            return;
        }
        if (response.Text == "")
        {
            ShowError("respone code -101");
            return;
        }
        receivedMeanings = WordMeanings.Parse(response.Text);
        if (receivedMeanings is null) ShowError("respone code -102");
        else ShowMeanings();
    }

    private void ShowError(string error)
    {
        errorMessage.Active = true;
        loadingIcon.Active = false;
        pages[0].Text = error;
    }

    /// <summary>Fills the pages when the response has arrived and the dialog is completely open.</summary>
    private void ShowMeanings()
    {
        if (!isFullyOpen || receivedMeanings is null) return;
        loadingIcon.Active = false;
        for (var i = 0; i < pages.Count; i++) pages[i].Text = receivedMeanings.Format(words[i].ToLowerInvariant());
        receivedMeanings = null;
    }

    // ---- parts of the dialog ----

    private Scroller CreatePage()
    {
        var text = new Paragraph("") { Name = "Text_Des_1", Align = Align.Left };
        pages.Add(text);
        return new() { Content = new Column { FitHeight = true, Width = Card.InnerWidth, Children = [text] } };
    }

    private static Panel CreateLoadingIcon()
    {
        var ring = new Panel
        {
            Picture = "ui/ring", Size = (90, 90), Color = Theme.Purple, Fill = 0.3f, FillFrom = FillFrom.Clockwise,
        };
        ring.RotateTo(-360, 1.1f).Ease(Ease.Linear).Loop();
        return ring;
    }
}
