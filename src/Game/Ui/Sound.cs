namespace Quillet.Game;

/// <summary>Every short sound of the game, by name. Where no sound can be heard the calls do nothing.</summary>
public sealed class Sound : Component
{
    public enum Button { Default }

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

    /// <summary>One for each letter of a word; longer words stay on the highest.</summary>
    private const int Notes = 6;

    private readonly string[] SelectLetter = [.. Enumerable.Range(1, Notes).Select(static note => PathOf("SelectLetter", $"{note}"))];
    private readonly string[] buttonClips = Clips<Button>();
    private readonly string[] otherClips = Clips<Others>();
    private readonly string[] comboClips = Clips<Combo>();
    private readonly string[] tileClips = Clips<Tile>();
    private readonly string[] blockClips = Clips<Block>();
    /// <summary>What this frame's click sounds like.</summary>
    private string? click;

    /// <summary>None while there is nothing to play with.</summary>
    public static Sound? instance => SceneComponents.Find<Sound>();

    public void Play(Others clip, float volume) => Stage.Audio.Play(otherClips[(int)clip], volume);
    public void Play(Combo clip, float volume) => Stage.Audio.Play(comboClips[(int)clip], volume);
    public void Play(Tile clip, float volume) => Stage.Audio.Play(tileClips[(int)clip], volume);
    public void Play(Block clip, float volume) => Stage.Audio.Play(blockClips[(int)clip], volume);

    /// <summary>Any sound file.</summary>
    public void Play(string clip) => Stage.Audio.Play(clip);

    /// <summary>From its beginning.</summary>
    public void Play(Track source)
    {
        if (IsEnabled() && source.Path is { } clip) source.Play(clip);
    }

    public void PlayButton(Button clip) => Play(buttonClips[(int)clip]);

    /// <summary>Each click is heard, by what it leads to or else by itself. The puzzle games' pages click in their own way.</summary>
    public static void OnButtonClicked(Engine.Button button)
    {
        if (button.Silent || instance is not { } sound) return;
        Node? page = button;
        while (page is not null && page.Get<PageBase>() is null) page = page.Parent;
        sound.click = page is null ? sound.buttonClips[(int)Button.Default] : sound.tileClips[(int)Tile.Tile_Click];
    }

    /// <summary>The note of a word's n-th letter.</summary>
    public void PlaySelectLetter(int n)
    {
        if (n >= 1) Play(SelectLetter[Math.Min(n, Notes) - 1]);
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

    public void UpdateSetting() => Stage.Audio.Muted = Stage.Audio.LoopingEffect.Muted = IsMuted();

    protected override void OnStart()
    {
        UpdateSetting();
        Stage.Audio.Preload(SelectLetter);
    }

    protected override void OnLateUpdate()
    {
        if (click is not null && !Stage.Audio.HasPlayedThisFrame) Play(click);
        click = null;
    }

    private static string[] Clips<T>() where T : struct, Enum => Array.ConvertAll(Enum.GetNames<T>(), static clip => PathOf(typeof(T).Name, clip));

    private static string PathOf(string group, string clip) => Path.Combine(Stage.Bundles.Root, "sound", group, clip + ".ogg");
}
