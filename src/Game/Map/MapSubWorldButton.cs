namespace Quillet.Game;

/// <summary>
/// The sign at the start of a sub-world on the map, with a picture of the sub-world and the world's name. The name is always visible on a world's
/// first sign; on the others, it appears after a click.
/// </summary>
public sealed class MapSubWorldButton : Component
{
    /// <summary>Seconds for which the name stays visible after a click.</summary>
    private const float NameDuration = 1.6f;

    private const float FadeDuration = 0.25f;
    private const string UnlockAnimation = "Unlock", ClickAnimation = "Click";

    private readonly Panel icon = new("Icon") { Size = (116, 116) };
    private readonly Panel lockIcon = new("Lock") { Picture = "ui/icon-lock", Size = (44, 44), Position = (38, -34) };
    private readonly Panel namePlate = new("Name") { Picture = "ui/pill", Height = 46, Y = 82 };
    private readonly Animator animator = new();
    private Coroutine? nameTimeout;

    /// <summary>The index of the sub-world's first level, counted from 0 over the whole map.</summary>
    public required int FirstLevel { get; init; }

    public required int SubWorldIndex { get; init; }

    /// <summary>Called when the player clicks the sign.</summary>
    public Action? Clicked { get; set; }

    public float UnlockDuration => animator.GetDuration(UnlockAnimation);

    private bool IsFirstOfWorld => SubWorldIndex == 0;

    private static LevelData Progress => Data.LevelData;

    /// <summary>Creates the sign of a sub-world.</summary>
    /// <param name="number">The index of the sub-world, counted over the whole map.</param>
    public static MapSubWorldButton Create(MapWorldData world, int number, int firstLevel)
    {
        var (worldIndex, subWorld) = (number / Const.NUM_SUBWORLD, number % Const.NUM_SUBWORLD);
        var sign = new MapSubWorldButton { FirstLevel = firstLevel, SubWorldIndex = subWorld };
        var button = sign.CreateButton(world.GetWorldResPos(worldIndex, subWorld).PictureName, world.WorldName);
        button.AddComponent(sign);
        button.AddComponent(sign.animator);
        return sign;
    }

    /// <summary>Plays the animation in which the lock opens. If a new world starts here, there is confetti too.</summary>
    public void Unlock()
    {
        animator.Play(UnlockAnimation);
        Node.Add(CellEffects.CreateSplash());
        if (!IsFirstOfWorld) return;
        Node.Add(new Confetti { Speed = (250, 700), Gravity = (0, -620), ParticleSize = 24 }).Burst(70);
    }

    protected override void OnCreate()
    {
        lockIcon.Active = Progress.UnlockedMapLevel < FirstLevel;
        namePlate.Alpha = IsFirstOfWorld ? 1 : 0;
    }

    private Button CreateButton(string pictureName, string worldName)
    {
        icon.Picture = $"{Const.SubWordIconFolder}/icon_{pictureName}";
        if (IsFirstOfWorld) icon.Add(CreateShimmer());
        var nameLabel = new Label { Text = worldName, TextSize = 26, Color = Theme.Ink };
        namePlate.Width = nameLabel.TextExtent.X + 56;
        namePlate.Add(nameLabel);
        animator.Add(UnlockAnimation, CreateUnlockAnimation).Add(ClickAnimation, CreateClickAnimation);
        return new() { Name = "Sign", Size = (112, 112), Click = Click, Children = [icon, lockIcon, namePlate] };
    }

    private void Click()
    {
        Sound.Instance?.PlayButton(Sound.Button.Default);
        animator.Play(ClickAnimation);
        Clicked?.Invoke();
        if (IsFirstOfWorld) return;
        namePlate.FadeTo(1, FadeDuration);
        nameTimeout?.Stop();
        nameTimeout = After(NameDuration, () => namePlate.FadeTo(0, FadeDuration));
    }

    private static Particles CreateShimmer() => new("Shimmer")
    {
        Picture = "ui/spark", Size = (130, 120), Rate = 2.5f, Lifetime = (1, 2), Speed = (4, 12), Direction = (60, 120),
        ParticleSize = (12, 28), ColorsOverLifetime = [Color.Clear, "#fff6cf", Color.Clear],
    };

    private Sequence CreateClickAnimation() =>
        new Sequence(icon).Append(icon.ScaleTo(1.14f, 0.12f)).Append(icon.ScaleTo(1, 0.3f).Ease(Ease.BackOut));

    private Sequence CreateUnlockAnimation() => new Sequence(icon)
        .Insert(0, lockIcon.ScaleTo(1.5f, 0.4f).Ease(Ease.BackOut))
        .Insert(0.4f, lockIcon.ScaleTo(0, 0.3f).Ease(Ease.QuadIn))
        .Insert(0.5f, icon.ScaleTo(1.3f, 0.25f).Ease(Ease.QuadOut))
        .Insert(0.75f, icon.ScaleTo(1, 0.5f).Ease(Ease.BackOut));
}
