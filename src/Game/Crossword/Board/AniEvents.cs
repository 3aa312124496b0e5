namespace Quillet.Game;

/// <summary>Handles the events that the animation clips of its node raise.</summary>
public sealed class AniEvents : Component
{
    // Names of the events.
    public const string WinExtraShown = "WinExtraHidden1", WinExtraGone = "WinExtraHidden2";
    public const string ContentReady = nameof(NewWindialogAniFinish), CountChanges = nameof(ExtraWordChangeText);

    /// <summary>Enables the buttons of the win dialog once it has appeared.</summary>
    public void NewWindialogAniFinish() => Node.Interactable = true;

    public void ExtraWordChangeText() => Node.Parent?.Get<ExtraWordComponent>()?.ChangeExtraCountText();

    /// <param name="visibilityCode">1 shows the badge with the number of bonus words, 2 hides it.</param>
    public void WinExtraHidden(int visibilityCode)
    {
        if (visibilityCode is 1 or 2) Node.Find("BonesNumBG")?.Active = visibilityCode == 1;
    }

    protected override void OnCreate() => Get<Animator>()?.EventRaised += HandleEvent;

    private void HandleEvent(string eventName)
    {
        if (eventName == ContentReady) NewWindialogAniFinish();
        else if (eventName == CountChanges) ExtraWordChangeText();
        else if (eventName == WinExtraShown) WinExtraHidden(1);
        else if (eventName == WinExtraGone) WinExtraHidden(2);
    }
}
