namespace Quillet.Game;

/// <summary>What the clips of its node set off when they come to certain moments.</summary>
public sealed class AniEvents : Component
{
    // The names that clips raise
    public const string WinExtraShown = "WinExtraHidden1", WinExtraGone = "WinExtraHidden2";
    public const string ContentReady = nameof(NewWindialogAniFinish), CountChanges = nameof(ExtraWordChangeText);

    /// <summary>The win dialog stands, so its buttons can be used.</summary>
    public void NewWindialogAniFinish() => Node.Interactable = true;

    public void ExtraWordChangeText() => Node.Parent?.Get<ExtraWordComponent>()?.ChangeExtraCountText();

    /// <param name="flag">1 shows the number's plate, 2 hides it.</param>
    public void WinExtraHidden(int flag)
    {
        if (flag is 1 or 2) Node.Find("BonesNumBG")?.Active = flag == 1;
    }

    protected override void OnCreate() => Get<Animator>()?.EventRaised += OnRaised;

    private void OnRaised(string moment)
    {
        if (moment == ContentReady) NewWindialogAniFinish();
        else if (moment == CountChanges) ExtraWordChangeText();
        else if (moment == WinExtraShown) WinExtraHidden(1);
        else if (moment == WinExtraGone) WinExtraHidden(2);
    }
}
