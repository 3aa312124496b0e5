namespace Quillet.Game;

/// <summary>A dialog or tutorial that can open by itself when the player comes to the map.</summary>
/// <param name="Name">Identifies the popup in the log and in <see cref="ProcessData.AutoShowActivitysDialogIDs"/>.</param>
/// <param name="Condition">Returns whether there is a reason to show the popup now.</param>
/// <param name="Show">Opens the popup. Null if the popup doesn't exist yet; it is never shown then.</param>
public sealed record ArrivalPopup(string Name, Func<bool> Condition, Action? Show = null)
{
    /// <summary>Whether the popup appears only once until the game is restarted.</summary>
    public bool IsOncePerRun { get; init; }

    public bool IsDue => Show is not null && !IsUsedUp && Condition();

    /// <summary>Whether the popup was already shown, and may only appear again after a restart of the game.</summary>
    private bool IsUsedUp => IsOncePerRun && Data.ProcessData.AutoShowActivitysDialogIDs.Contains(Name);

    public void Open()
    {
        if (Show is null) return;
        KeelLog.Log.Info($"The map shows the pop-up '{Name}'");
        if (IsOncePerRun) Data.ProcessData.AutoShowActivitysDialogIDs += Name;
        Show();
    }
}
