namespace Quillet.Game;

/// <summary>Plays the background music. When another piece is chosen, the present one fades out first.</summary>
public sealed class Music : Component
{
    public enum Type { None, Menu, Main_0, Main_1, Main_2, Main_3, Daily, Holiday, Tile_Main_Bgm, Tile_Popups_bgm }

    private const float FadeDuration = 0.5f;
    private const int FadeSteps = 5;

    private readonly string[] paths = Array.ConvertAll(Enum.GetNames<Type>(),
        static type => Path.Combine(Stage.Bundles.Root, "music", type + ".ogg"));
    private Coroutine? transition;

    /// <summary>The game's only instance; null if there is none.</summary>
    public static Music? instance => SceneComponents.Find<Music>();

    /// <summary>Whether something else covers the game. A piece that is chosen now starts later.</summary>
    public bool isPaused { get; private set; }

    /// <summary>The piece that was chosen last, whether it plays or not.</summary>
    public Type currentPiece { get; private set; }

    /// <summary>The number of pieces that the worlds share in turn; 0 if each world has its own, -1 if all have the first.</summary>
    public int WorldPieceCount { get; set; } = 4;

    public void Play() => Play(currentPiece);

    public void Play(Type type)
    {
        var isChanging = transition is { IsDone: false };
        if (type == Type.None || (type == currentPiece && (Stage.Audio.Music.IsPlaying || isChanging))) return;
        currentPiece = type;
        // A change that is still fading out the old piece will start this one.
        if (!isChanging) transition = StartCoroutine(ChangePiece());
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

    public Type GetMusicTypeByWorld(int world)
    {
        var piece = WorldPieceCount switch
        {
            0 => world,
            -1 => 0,
            _ => world % WorldPieceCount,
        };
        return Enum.Parse<Type>($"Main_{piece}");
    }

    /// <summary>Called when something covers the game, such as an advertisement with its own sound.</summary>
    public void Pause()
    {
        isPaused = true;
        if (IsEnabled()) PauseMuisc();
    }

    public void Resume()
    {
        isPaused = false;
        if (IsEnabled()) UnPauseMusic();
    }

    public void PauseMuisc() => Stop();

    /// <summary>Starts the chosen piece from its beginning, unless it is playing.</summary>
    public void UnPauseMusic()
    {
        if (currentPiece != Type.None && !Stage.Audio.Music.IsPlaying) Stage.Audio.Music.Play(paths[(int)currentPiece]);
    }

    protected override void OnStart()
    {
        PlatformEvents.onViewDisAppearEvent += Pause;
        PlatformEvents.onViewDidAppearEvent += Resume;
    }

    protected override void OnDestroy()
    {
        PlatformEvents.onViewDisAppearEvent -= Pause;
        PlatformEvents.onViewDidAppearEvent -= Resume;
    }

    private IEnumerator<Wait> ChangePiece()
    {
        var music = Stage.Audio.Music;
        if (music.IsPlaying)
        {
            music.FadeTo(0, FadeDuration, FadeSteps);
            yield return Wait.Until(() => !music.IsFading);
        }
        music.Stop();
        music.Volume = 1;
        if (IsEnabled() && !isPaused) UnPauseMusic();
    }
}
