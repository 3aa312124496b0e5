namespace Quillet.Game;

/// <summary>
/// The curtain of all scenes, whatever its name says. It closes, loads the scene behind it and opens again when that stands.
/// From its first frame to the last, nobody else gets the pointer or the back key.
/// </summary>
public sealed class HalloweenMapLoading : Component
{
    private const float CloseTime = 1, OpenTime = 0.9f;

    private readonly SceneCurtain curtain = new();
    private Coroutine? next;
    private SceneLoad? load;
    private bool takesKeys;

    /// <summary>Plays "start" and "end".</summary>
    public Animator ButterFlyLoadingAnimator { get; } = new();
    /// <summary>What blows through the picture while the curtain closes.</summary>
    public Node effect => curtain.Petals;
    /// <summary>What is loaded once the curtain has closed; empty when that has begun.</summary>
    public string currentScene { get; private set; } = "";
    /// <summary>From the first frame of the curtain until it opens.</summary>
    public bool Inloading { get; private set; }

    /// <summary>Another scene that is asked for while the curtain closes takes the place of the first.</summary>
    public void PlayLoadingStart(string sceneName)
    {
        (Inloading, currentScene) = (true, sceneName);
        curtain.Active = effect.Active = true;
        TakeKeys(true);
        ButterFlyLoadingAnimator.Play("start");
        Sound.instance?.Play(Sound.Others.PanelShow, 1);
        GoOnAfter(CloseTime, PlayLoadingStartAnimend);
    }

    public void PlayLoadingStartAnimend()
    {
        effect.Active = false;
        if (currentScene != "")
        {
            var sceneName = currentScene;
            currentScene = "";
            load = Stage.Scenes.Load(sceneName);
        }
        else if (Inloading) PlayLoadingEnd();
    }

    /// <summary>A level that has just come to rest asks for it too, also when the player is leaving it by then.</summary>
    public void PlayLoadingEnd()
    {
        if (!Inloading || currentScene != "" || load is { IsDone: false }) return;
        Inloading = false;
        ButterFlyLoadingAnimator.Play("end");
        GoOnAfter(OpenTime, Open);
    }

    protected override void OnCreate()
    {
        Node.Add(curtain);
        Node.AddComponent(ButterFlyLoadingAnimator);
        ButterFlyLoadingAnimator
            .Add("start", () => new Sequence(curtain).Append(curtain.TweenValue(curtain.CloseProgress, 1, CloseTime - 0.1f, Draw).Ease(Ease.Linear)))
            .Add("end", () => new Sequence(curtain).Append(curtain.TweenValue(curtain.CloseProgress, 0, OpenTime, Draw).Ease(Ease.Linear)));
        EventDispatcher.AddEventListener(GlobalEvents.HalloweenMapLoadingFinished, PlayLoadingEnd);
    }

    private void Draw(float closed) => curtain.CloseProgress = closed;

    private void Open()
    {
        curtain.Active = false;
        TakeKeys(false);
        EventDispatcher.TriggerEvent(GlobalEvents.SceneChangeLoadAniOver);
    }

    private void GoOnAfter(float seconds, Action call)
    {
        next?.Stop();
        next = After(seconds, call);
    }

    private void TakeKeys(bool take)
    {
        if (take == takesKeys || AppFacade.Instance.GetKeyEventManager is not { } keys) return;
        takesKeys = take;
        if (take) keys.AddBackPressListener(KeyEventManager.Priority.hppp, TakeKey);
        else keys.RemoveBackPressListener(KeyEventManager.Priority.hppp, TakeKey);
    }

    private static bool TakeKey() => true;
}
