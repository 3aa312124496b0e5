namespace Quillet.Game;

/// <summary>The curtain that covers the screen while any scene is loaded. It blocks clicks and the back key.</summary>
public sealed class HalloweenMapLoading : Component
{
    private const float CloseDuration = 1, OpenDuration = 0.9f;
    private const string CloseAnimation = "start", OpenAnimation = "end";

    private readonly SceneCurtain curtain = new();
    private readonly Animator animator = new();
    private Coroutine? nextStep;
    private SceneLoad? sceneLoad;

    /// <summary>The name of the scene that is loaded when the curtain has closed. Null as soon as loading has begun.</summary>
    private string? sceneToLoad;

    private bool isBackKeyBlocked;

    /// <summary>Whether the curtain is closing or closed. False as soon as it begins to open.</summary>
    public bool Inloading { get; private set; }

    /// <summary>Closes the curtain and then loads a scene. If the curtain was already closing for another scene, only the new one is loaded.</summary>
    public void PlayLoadingStart(string sceneName)
    {
        Inloading = true;
        sceneToLoad = sceneName;
        curtain.Petals.Active = true;
        curtain.Active = true;
        SetBackKeyBlocked(true);
        animator.Play(CloseAnimation);
        Sound.Instance?.Play(Sound.Others.PanelShow, 1);
        ScheduleNextStep(CloseDuration, OnClosed);
    }

    /// <summary>
    /// Opens the curtain when the scene is ready. Does nothing while another scene still has to be loaded. This can happen because a level calls this method
    /// when it has just started, even if the player is already leaving it.
    /// </summary>
    public void PlayLoadingEnd()
    {
        if (!Inloading || sceneToLoad is not null || sceneLoad is { IsDone: false }) return;
        Inloading = false;
        animator.Play(OpenAnimation);
        ScheduleNextStep(OpenDuration, OnOpened);
    }

    protected override void OnCreate()
    {
        Node.Add(curtain);
        Node.AddComponent(animator);
        animator
            .Add(CloseAnimation, () => AnimateTo(1, CloseDuration - 0.1f))
            .Add(OpenAnimation, () => AnimateTo(0, OpenDuration));
        EventDispatcher.AddEventListener(GlobalEvents.HalloweenMapLoadingFinished, PlayLoadingEnd);
    }

    /// <summary>Called when the curtain has closed. Loads the scene, or opens the curtain again if the scene is already loaded.</summary>
    private void OnClosed()
    {
        curtain.Petals.Active = false;
        if (sceneToLoad is { } sceneName)
        {
            sceneToLoad = null;
            sceneLoad = Stage.Scenes.Load(sceneName);
        }
        else PlayLoadingEnd();
    }

    private Sequence AnimateTo(float closeProgress, float seconds)
    {
        var tween = curtain.TweenValue(curtain.CloseProgress, closeProgress, seconds, value => curtain.CloseProgress = value);
        return new Sequence(curtain).Append(tween.Ease(Ease.Linear));
    }

    private void OnOpened()
    {
        curtain.Active = false;
        SetBackKeyBlocked(false);
        EventDispatcher.TriggerEvent(GlobalEvents.SceneChangeLoadAniOver);
    }

    private void ScheduleNextStep(float seconds, Action step)
    {
        nextStep?.Stop();
        nextStep = After(seconds, step);
    }

    private void SetBackKeyBlocked(bool isBlocked)
    {
        var keys = AppFacade.Instance.GetKeyEventManager;
        if (keys is null || isBlocked == isBackKeyBlocked) return;
        isBackKeyBlocked = isBlocked;
        if (isBlocked) keys.AddBackPressListener(KeyEventManager.Priority.Overlay, OnBackKey);
        else keys.RemoveBackPressListener(KeyEventManager.Priority.Overlay, OnBackKey);
    }

    /// <summary>Handles the back key by ignoring it.</summary>
    private static bool OnBackKey() => true;
}
