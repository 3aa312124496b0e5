namespace Quillet.Game;

/// <summary>Plays the background music. The current piece fades out before another one starts.</summary>
public sealed partial class Music : Component
{
    /// <summary>The pieces of music. Their files have the same names.</summary>
    public enum Type { None, Menu, Main_0, Main_1, Main_2, Main_3, Daily, Holiday, Tile_Main_Bgm, Tile_Popups_bgm }

    /// <summary>The number of pieces called "Main". The worlds of the map use them in turn.</summary>
    private const int MainPieceCount = 4;

    private const float FadeDuration = 0.5f;
    private const int FadeSteps = 5;

    private readonly string[] paths = Array.ConvertAll(Enum.GetNames<Type>(),
        static type => Path.Combine(Stage.Bundles.Root, "music", type + ".ogg"));

    /// <summary>The coroutine that fades out the old piece of music and starts the new one.</summary>
    private Coroutine? transition;

    /// <summary>The piece of music that was chosen last, even if it isn't playing.</summary>
    private Type chosenPiece;

    /// <summary>
    /// Whether something covers the game, such as an advertisement. Music that is chosen now only starts when the game is visible again.
    /// </summary>
    private bool isPaused;

    /// <summary>The game's only instance; null if there is none.</summary>
    public static Music? Instance => SceneComponents.Find<Music>();

    /// <summary>Changes to another piece of music. Does nothing if that piece is already playing.</summary>
    public void Play(Type type)
    {
        var isChanging = transition is { IsDone: false };
        var isPlaying = type == chosenPiece && (Stage.Audio.Music.IsPlaying || isChanging);
        if (type == Type.None || isPlaying) return;
        chosenPiece = type;
        // If the old piece is still fading out, the running coroutine starts the new one.
        if (!isChanging) transition = StartCoroutine(ChangePiece());
    }

    public bool IsEnabled() => CPlayerPrefs.GetBool(PrefKeys.MusicEnabled, true);
    public bool IsMuted() => !IsEnabled();

    /// <param name="updateMusic">Whether the music starts or stops at once. The game always passes true.</param>
    public void SetEnabled(bool enabled, bool updateMusic)
    {
        CPlayerPrefs.SetBool(PrefKeys.MusicEnabled, enabled);
        if (!updateMusic) return;
        if (enabled) Play(chosenPiece);
        else Stage.Audio.Music.Stop();
    }

    public Type GetMusicTypeByWorld(int world) => Enum.Parse<Type>($"Main_{world % MainPieceCount}");

    /// <summary>Called when something covers the game, such as an advertisement with its own sound.</summary>
    public void Pause()
    {
        isPaused = true;
        if (IsEnabled()) Stage.Audio.Music.Stop();
    }

    /// <summary>Called when the game isn't covered any more. The music starts from the beginning.</summary>
    public void Resume()
    {
        isPaused = false;
        if (IsEnabled()) UnPauseMusic();
    }

    /// <summary>Starts the chosen piece unless it is playing. Despite the name, it starts from the beginning.</summary>
    public void UnPauseMusic()
    {
        if (chosenPiece != Type.None && !Stage.Audio.Music.IsPlaying) Stage.Audio.Music.Play(paths[(int)chosenPiece]);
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
        // The fade has left the volume at 0.
        music.Volume = 1;
        if (IsEnabled() && !isPaused) UnPauseMusic();
    }
}
