namespace Quillet.Game;

/// <summary>Pages to turn by a short drag or by two buttons.</summary>
public sealed class PageScrollView : PageView
{
    private const float TurnTime = 0.5f;

    public PageScrollView() => (FlickSpeed, dragSensitivity) = (float.PositiveInfinity, 0.1f);

    public Button? prevPageButton { get; init => (field = value)?.Click += PrevPage; }
    public Button? nextPageButton { get; init => (field = value)?.Click += NextPage; }

    public int CurPageIndex => Page;
    public int PageCount => Pages.Count;

    /// <summary>The share of a page that has to be dragged.</summary>
    public float dragSensitivity { get => TurnThreshold; set => TurnThreshold = value; }

    /// <summary>The player tried to go on past the last page (true) or the first.</summary>
    public Action<bool>? OnReachedEdge { get => EdgeReached; set => EdgeReached = value; }

    /// <summary>Whether the player can turn pages.</summary>
    public void SetEnable(bool bEnable) => Enabled = bEnable;

    public void AddPage(Node page) => Content.Add(page);

    public void PrevPage()
    {
        if (Enabled) TurnTo(Page - 1, TurnTime);
    }

    public void NextPage()
    {
        if (Enabled) TurnTo(Page + 1, TurnTime);
    }

    protected override void OnContentPlaced()
    {
        base.OnContentPlaced();
        prevPageButton?.Interactable = Page > 0;
        nextPageButton?.Interactable = Page < PageCount - 1;
    }

    protected override void LogInvalidPage() => KeelLog.Log.Error(NoSuchPage);
}
