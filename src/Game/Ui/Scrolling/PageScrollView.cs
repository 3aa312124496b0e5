namespace Quillet.Game;

/// <summary>Pages that the player turns with a short drag or with two buttons.</summary>
public sealed class PageScrollView : PageView
{
    private const float TurnDuration = 0.5f;

    public PageScrollView()
    {
        // Even a fast drag only turns the page if it is long enough.
        FlickSpeed = float.PositiveInfinity;
        TurnThreshold = 0.1f;
    }

    public Button? PreviousButton
    {
        get;
        init
        {
            field = value;
            value?.Click += PreviousPage;
        }
    }

    public Button? NextButton
    {
        get;
        init
        {
            field = value;
            value?.Click += NextPage;
        }
    }

    public int CurrentPage => Page;
    public int PageCount => Pages.Count;

    /// <summary>Called when the player tries to turn back from the first page (false) or forward from the last page (true).</summary>
    public Action<bool>? OnReachedEdge { get => EdgeReached; set => EdgeReached = value; }

    /// <summary>Sets whether the player can turn pages.</summary>
    public void SetEnable(bool isEnabled) => Enabled = isEnabled;

    public void AddPage(Node page) => Content.Add(page);

    public void PreviousPage()
    {
        if (Enabled) TurnTo(Page - 1, TurnDuration);
    }

    public void NextPage()
    {
        if (Enabled) TurnTo(Page + 1, TurnDuration);
    }

    protected override void OnContentPlaced()
    {
        base.OnContentPlaced();
        PreviousButton?.Interactable = Page > 0;
        NextButton?.Interactable = Page < PageCount - 1;
    }

    protected override void LogInvalidPage() => KeelLog.Log.Error(NoSuchPage);
}
