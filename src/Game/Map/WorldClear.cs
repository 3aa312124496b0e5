namespace Quillet.Game;

/// <summary>
/// The rosette that marks a world as completed in the list of worlds. If the player has only just completed the world, it appears with a glow and a
/// sound.
/// </summary>
public sealed class WorldClear : Node
{
    private readonly Panel glow = new("Light") { Picture = "ui/glow", Color = "#ffe9a0", Size = (150, 150), Active = false };
    private readonly Panel rosette = new("Mark") { Picture = "ui/icon-rosette", Size = (50, 50), Active = false };
    private readonly Animator animator;

    public WorldClear() : base(nameof(WorldClear))
    {
        Add(glow);
        animator = Add(rosette).Add<Animator>()
            .Add("get", CreateArrival)
            .Add("idle", () => new Sequence(rosette).Append(rosette.PunchRotation(10, 0.8f, 3)));
    }

    /// <summary>Shows the rosette without an animation.</summary>
    public void SetWorldCleared() => rosette.Active = true;

    /// <summary>Shows the rosette with its animation.</summary>
    public void StartSkeletonAnimation()
    {
        SetWorldCleared();
        glow.Active = true;
        animator.Play("get")?.Then(OnAnimationComplete);
        Sound.Instance?.Play(Sound.Others.Intobook, 1);
    }

    private Sequence CreateArrival() => new Sequence(rosette)
        .Insert(0, () => rosette.Scale = (2.4f, 2.4f))
        .Insert(0, rosette.ScaleTo(1, 0.6f).Ease(Ease.BackOut));

    private void OnAnimationComplete()
    {
        glow.Active = false;
        animator.Play("idle");
    }
}
