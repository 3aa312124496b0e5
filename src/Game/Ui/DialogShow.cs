namespace Quillet.Game;

/// <summary>What becomes of the dialog that is open when another one comes.</summary>
public enum DialogShow
{
    /// <summary>It stays, and the new one doesn't come.</summary>
    DONT_SHOW_IF_OTHERS_SHOWING,
    /// <summary>It closes.</summary>
    REPLACE_CURRENT,
    /// <summary>It hides and comes back when the new one has closed.</summary>
    STACK,
    /// <summary>The same as <see cref="OVER_CURRENT"/>.</summary>
    SHOW_PREVIOUS,
    /// <summary>It stays visible below the new one.</summary>
    OVER_CURRENT,
}
