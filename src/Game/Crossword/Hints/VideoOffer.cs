namespace Quillet.Game;

/// <summary>Decides when a level shows the button that plays a video for a reward. <see cref="GameTV"/> is the button itself.</summary>
public sealed class VideoOffer(LevelMaster level)
{
    /// <summary>Seconds after the start of a level, or after a video becomes available, until the button appears.</summary>
    private const float AppearDelay = 1;

    private const float CheckInterval = 10;

    private GameTV? Button => level.gameTV;

    /// <summary>Hides the button at the start of a level. If a video is available, the button appears again soon.</summary>
    public void Restart()
    {
        HideButton();
        ShowButtonLater();
    }

    public void HideButton()
    {
        if (Button.Exists()) Button.Node.Active = false;
    }

    public void PlayVideo()
    {
        PlayMode.Current.ShowVideo();
        HideButton();
    }

    /// <summary>
    /// Shows the video button after wrong words, even if the usual waiting time between videos isn't over. Hides the button if no video is available.
    /// </summary>
    public void ShowAfterMistakes()
    {
        if (!PlayMode.Current.OffersVideoAfterMistakes || Button is not { } button) return;
        if (!AppFacade.Instance.GetAdManager.GameVideoIsAvailable_IgnoreCD()) HideButton();
        else if (!button.isShown)
        {
            button.Node.Active = true;
            button.SetAppearEffect();
            button.SetNormalEffect();
            button.Shake();
        }
    }

    public void OnAvailabilityChanged(bool isAvailable)
    {
        if (isAvailable) ShowButtonLater();
        else HideButton();
    }

    /// <summary>Shows the button as soon as a video is available. Runs until the scene ends.</summary>
    public IEnumerator<Wait> CheckRegularly()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckInterval);
            ShowButtonIfAvailable();
        }
    }

    private void ShowButtonLater() => level.After(AppearDelay, ShowButtonIfAvailable);

    /// <summary>Shows the button if a video is available. Otherwise, nothing changes.</summary>
    private void ShowButtonIfAvailable()
    {
        if (Button is not { isShown: false } button || level.gamePtr.IsGameFinish() || !PlayMode.Current.IsVideoAvailable) return;
        button.Node.Active = true;
        button.SetAppearEffect();
    }
}
