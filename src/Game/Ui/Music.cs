namespace Quillet.Game;

/// <summary>The piece that plays behind the game. One fades out before the next begins.</summary>
public sealed class Music : Component
{
    public enum Type { None, Menu, Main_0, Main_1, Main_2, Main_3, Daily, Holiday, Tile_Main_Bgm, Tile_Popups_bgm }

    private const float FadeTime = 0.5f;
    private const int FadeSteps = 5;

    private readonly string[] musicClips = Array.ConvertAll(Enum.GetNames<Type>(),
        static type => Path.Combine(Stage.Bundles.Root, "music", type + ".ogg"));
    private Coroutine? change;

    /// <summary>None while there is nothing to play with.</summary>
    public static Music? instance => SceneComponents.Find<Music>();

    /// <summary>While something else covers the game, a new piece is chosen but waits.</summary>
    public bool isPause { get; private set; }

    /// <summary>What plays or was asked for last.</summary>
    public Type currentType { get; private set; }

    /// <summary>How many pieces the worlds take turns with: 0 for one each, -1 for always the first.</summary>
    public int PlaySceneMusicNum { get; set; } = 4;

    public void Play() => Play(currentType);

    public void Play(Type type)
    {
        if (type == Type.None || (type == currentType && (Stage.Audio.Music.IsPlaying || change is { IsDone: false }))) return;
        currentType = type;
        // Only the piece asked for last is wanted, so a change that still runs finds it by itself.
        if (change is not { IsDone: false }) change = StartCoroutine(Change());
    }

    public void Stop() => Stage.Audio.Music.Stop();

    public bool IsEnabled() => CPlayerPrefs.GetBool(PrefKeys.MusicEnabled, true);
    public bool IsMuted() => !IsEnabled();

    public void SetEnabled(bool enabled, bool updateMusic)
    {
        CPlayerPrefs.SetBool(PrefKeys.MusicEnabled, enabled);
        if (updateMusic) UpdateSetting();
    }

    public void UpdateSetting()
    {
        if (IsEnabled()) Play();
        else Stop();
    }

    public Type GetMusicTypeByWorld(int world) => Enum.Parse<Type>($"Main_{PlaySceneMusicNum switch
    {
        0 => world,
        -1 => 0,
        _ => world % PlaySceneMusicNum,
    }}");

    /// <summary>Something covers the game, such as an advertisement with its own sound.</summary>
    public void OnMusicPause()
    {
        isPause = true;
        if (IsEnabled()) PauseMuisc();
    }

    public void OnMusicPlay()
    {
        isPause = false;
        if (IsEnabled()) UnPauseMusic();
    }

    public void PauseMuisc() => Stop();

    /// <summary>From the start of the piece, unless it plays.</summary>
    public void UnPauseMusic()
    {
        if (currentType != Type.None && !Stage.Audio.Music.IsPlaying) Stage.Audio.Music.Play(musicClips[(int)currentType]);
    }

    protected override void OnStart()
    {
        PlatformEvents.onViewDisAppearEvent += OnMusicPause;
        PlatformEvents.onViewDidAppearEvent += OnMusicPlay;
    }

    protected override void OnDestroy()
    {
        PlatformEvents.onViewDisAppearEvent -= OnMusicPause;
        PlatformEvents.onViewDidAppearEvent -= OnMusicPlay;
    }

    private IEnumerator<Wait> Change()
    {
        var music = Stage.Audio.Music;
        if (music.IsPlaying)
        {
            music.FadeTo(0, FadeTime, FadeSteps);
            yield return Wait.Until(() => !music.IsFading);
        }
        music.Stop();
        music.Volume = 1;
        if (IsEnabled() && !isPause) UnPauseMusic();
    }
}
