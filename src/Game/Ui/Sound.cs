namespace Quillet.Game;

/// <summary>Plays the game's sound effects. Their files are named after the enum members.</summary>
public sealed class Sound : Component
{
    public enum Button { Default }

    /// <summary>Sounds of the word game, the map and the dialogs.</summary>
    public enum Others
    {
        Match, Win, Encourage, Getmedal, Intobook, Usehint, Wrong, BigHat, GetCoin, Shuffle, ClickLetter, Repeat, Amazing, Excellent,
        Outstanding, Unbelieveable, AddScore, MainButton, PageTurn, ProgressIncrease, UnlockWorld, EnterGame, ExtraCollect, ExtraGet,
        ScoreGet, PanelShow, PanelClose, CoinWord, LastWord, SpecificHint, SpecificChangeCell, MultiHint, LevelWin, WinAddScore,
        PassFriend, WinScoreFlowerSound, WinShakeScreen, WinPopup, progressbar_up, missionconpleted, missionPanelPop, SignClaim,
        WheelSpin, WheelStop, Butterfly_Fall, Butterfly_Catch, Butterfly_Automove, Butterfly_Hint, Butterfly_Map_Idle,
        Butterfly_Map_Slide1, Butterfly_Map_Slide2, Butterfly_Map_Fall, Butterfly_Target_Splash, Butterfly_Level_Catching,
        Butterfly_Flower_Catch, Butterfly_Success, Butterfly_Fail, Butterfly_Level_Select, Butterfly_Map_Gift, Butterfly_Lose,
        GoldPig_Map_Sow, GoldPig_Full,
    }

    /// <summary>The sounds that praise the player for a combo. For each praise, a "Music" and a "Sound" play together.</summary>
    public enum Combo
    {
        Good_Music, Good_Sound, Great_Music, Great_Sound, Excellent_Music, Excellent_Sound, Amazing_Music, Amazing_Sound,
        Unbelievable_Music, Unbelievable_Sound, Outstanding_Music, Outstanding_Sound,
    }

    public enum Tile
    {
        Tile_Brick_Click, Tile_Brick_eliminate, Tile_Buy, Tile_Click, Tile_Coin_Fly, Tile_FullLife, Tile_GiftBox_open, Tile_Level_Begin,
        Tile_Level_Failed, Tile_Level_Succeed, Tile_LifeUp, Tile_Plane_Advance, Tile_Plane_GetBack, Tile_Prop_Backout, Tile_Prop_Gain,
        Tile_Prop_Magnet, Tile_Prop_Shuffle, Tile_Reply_Popups, Tile3D_boomerang, Tile3D_recall, Time_Freezer,
    }

    public enum Block
    {
        BlockErase, BlockCombo, BlockStreak2, BlockStreak3, BlockStreak4, BlockStreak5, BlockStreak6, BlockEncourage_Good,
        BlockEncourage_Great, BlockEncourage_Excellent, BlockEncourage_Outstanding, BlockEncourage_Amazing,
        BlockEncourage_Unbelievable, BlockBreak, PuzzleRotate, PuzzlePlaced, PuzzleHolder, PuzzleDropOff, GemCollect,
    }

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
        Node? page = button;
        while (page is not null && page.Get<PageBase>() is null) page = page.Parent;
        sound.clickPath = page is null ? sound.buttonClips[(int)Button.Default] : sound.tileClips[(int)Tile.Tile_Click];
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
