namespace Quillet.Game;

/// <summary>Plays the game's sound effects. Their files are named after the members of the enums.</summary>
public sealed partial class Sound : Component
{
    /// <summary>The number of different notes for selected letters. The later letters of a long word all have the highest note.</summary>
    private const int NoteCount = 6;

    // The paths of the sound files.
    private readonly string[] letterNotes = [.. Enumerable.Range(1, NoteCount).Select(static note => GetPath("SelectLetter", $"{note}"))];
    private readonly string[] buttonClips = GetPaths<Button>();
    private readonly string[] otherClips = GetPaths<Others>();
    private readonly string[] comboClips = GetPaths<Combo>();
    private readonly string[] tileClips = GetPaths<Tile>();
    private readonly string[] blockClips = GetPaths<Block>();

    /// <summary>The click sound of this frame. It isn't played if the click also causes another sound.</summary>
    private string? clickPath;

    /// <summary>The game's only instance; null if there is none.</summary>
    public static Sound? Instance => SceneComponents.Find<Sound>();

    public void Play(Others clip, float volume) => Stage.Audio.Play(otherClips[(int)clip], volume);
    public void Play(Combo clip, float volume) => Stage.Audio.Play(comboClips[(int)clip], volume);
    public void Play(Tile clip, float volume) => Stage.Audio.Play(tileClips[(int)clip], volume);
    public void Play(Block clip, float volume) => Stage.Audio.Play(blockClips[(int)clip], volume);

    public void PlayButton(Button clip) => Stage.Audio.Play(buttonClips[(int)clip]);

    /// <summary>
    /// Called for every click on any button. Chooses the click sound, because the puzzle games have a different one than the rest of the game.
    /// </summary>
    public static void OnButtonClicked(Engine.Button button)
    {
        if (button.IsSilent || Instance is not { } sound) return;
        sound.clickPath = IsInPuzzleGame(button) ? sound.tileClips[(int)Tile.Tile_Click] : sound.buttonClips[(int)Button.Default];
    }

    /// <summary>Plays the note for a selected letter. The first letter of a word has the number 1 and the lowest note.</summary>
    public void PlaySelectLetter(int letterNumber)
    {
        if (letterNumber >= 1) Stage.Audio.Play(letterNotes[Math.Min(letterNumber, NoteCount) - 1]);
    }

    public void PlayLooping(Others clip, float volume)
    {
        Stage.Audio.LoopingEffect.Volume = volume;
        Stage.Audio.LoopingEffect.Play(otherClips[(int)clip]);
    }

    public void StopLooping() => Stage.Audio.LoopingEffect.Stop();

    public bool IsEnabled() => CPlayerPrefs.GetBool(PrefKeys.SoundEnabled, true);
    public bool IsMuted() => !IsEnabled();

    public void SetEnabled(bool enabled)
    {
        CPlayerPrefs.SetBool(PrefKeys.SoundEnabled, enabled);
        UpdateSetting();
    }

    protected override void OnStart()
    {
        UpdateSetting();
        Stage.Audio.Preload(letterNotes);
    }

    protected override void OnLateUpdate()
    {
        if (clickPath is not null && !Stage.Audio.HasPlayedThisFrame) Stage.Audio.Play(clickPath);
        clickPath = null;
    }

    private static bool IsInPuzzleGame(Node button)
    {
        for (var node = button; node is not null; node = node.Parent)
            if (node.Get<PageBase>() is not null) return true;
        return false;
    }

    private void UpdateSetting()
    {
        Stage.Audio.LoopingEffect.IsMuted = IsMuted();
        Stage.Audio.IsMuted = IsMuted();
    }

    private static string[] GetPaths<T>() where T : struct, Enum =>
        Array.ConvertAll(Enum.GetNames<T>(), static clip => GetPath(typeof(T).Name, clip));

    private static string GetPath(string group, string clip) =>
        Path.Combine(Stage.Bundles.Root, "sound", group, clip + ".ogg");
}
