namespace Quillet.Game;

/// <summary>The mark of a cleared world, in the size that suits a landmark. It comes once with light and a sound, and then stands there.</summary>
public sealed class WorldClear : Node
{
    private readonly Panel particle = new("Light") { Picture = "ui/glow", Color = "#ffe9a0", Size = (150, 150), Active = false };
    private readonly Panel mark = new("Mark") { Picture = "ui/icon-rosette", Size = (50, 50), Active = false };
    private readonly Animator skeletonAni;

    public WorldClear() : base(nameof(WorldClear))
    {
        Add(particle);
        skeletonAni = Add(mark).Add<Animator>()
            .Add("get", () => new Sequence(mark).Insert(0, () => mark.Scale = (2.4f, 2.4f)).Insert(0, mark.ScaleTo(1, 0.6f).Ease(Ease.BackOut)))
            .Add("idle", () => new Sequence(mark).Append(mark.PunchRotation(10, 0.8f, 3)));
    }

    public void SetWorldCleared() => mark.Active = true;

    public void StartSkeletonAnimation()
    {
        SetWorldCleared();
        particle.Active = true;
        skeletonAni.Play("get")?.Then(OnAnimationComplete);
        Sound.instance?.Play(Sound.Others.Intobook, 1);
    }

    private void OnAnimationComplete()
    {
        particle.Active = false;
        skeletonAni.Play("idle");
    }
}
