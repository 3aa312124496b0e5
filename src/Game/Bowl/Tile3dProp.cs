namespace Quillet.Game.Bowl;

/// <summary>Measures how long the player has to wait after using a helper of the bowl game, such as the magnet. All times are in seconds.</summary>
/// <param name="cooldown">Time until the same helper can be used again.</param>
/// <param name="effectDuration">Time until helpers can be used that this one blocks, see <see cref="AddMutualProp"/>.</param>
/// <param name="postDuration">Time until the player can take tiles again.</param>
public sealed class Tile3dProp(int id, float cooldown, float effectDuration, float postDuration)
{
    private readonly List<Tile3dProp> excludingProps = [];
    private float cooldownLeft, effectTimeLeft, postTimeLeft;

    public int Id => id;
    public bool HasEffectEnded => effectTimeLeft <= 0;

    /// <summary>Whether the player can't take tiles yet, because the helper was just used.</summary>
    public bool IsPost => postTimeLeft > 0;

    /// <summary>Adds helpers that block this one: it can't be used while they take effect.</summary>
    public void AddMutualProp(params Tile3dProp?[] props)
    {
        foreach (var prop in props)
            if (prop is not null && !excludingProps.Exists(known => known.Id == prop.Id)) excludingProps.Add(prop);
    }

    /// <summary>Called when the player uses the helper. Starts all waiting times.</summary>
    public void Use()
    {
        cooldownLeft = cooldown;
        effectTimeLeft = effectDuration;
        postTimeLeft = postDuration;
    }

    public void Update(float seconds)
    {
        cooldownLeft -= seconds;
        effectTimeLeft -= seconds;
        postTimeLeft -= seconds;
    }

    public bool CanUse() => cooldownLeft <= 0 && excludingProps.TrueForAll(static prop => prop.HasEffectEnded);
}
