namespace Quillet.Game;

/// <summary>What happens to the open dialog when another one is to be shown.</summary>
public enum DialogShow
{
    /// <summary>The open dialog stays, and the new one isn't shown.</summary>
    DONT_SHOW_IF_OTHERS_SHOWING,

    /// <summary>The open dialog closes.</summary>
    REPLACE_CURRENT,

    /// <summary>The open dialog is hidden until the new one has closed.</summary>
    STACK,

    /// <summary>The same as <see cref="OVER_CURRENT"/>.</summary>
    SHOW_PREVIOUS,

    /// <summary>The open dialog stays visible behind the new one.</summary>
    OVER_CURRENT,
}
