using System.ComponentModel.DataAnnotations;

namespace Quillet.Service;

/// <summary>The contents of a gift box: coins, hints, and discounts on hints.</summary>
public sealed record ButterFlyGiftItem : IValidatableObject
{
    private const int MaxAmount = 1_000_000;

    [Range(0, MaxAmount)] public int Coins { get; init; }
    [Range(0, MaxAmount)] public int Hint1Count { get; init; }
    [Range(0, MaxAmount)] public int Hint2Count { get; init; }
    [Range(0, MaxAmount)] public int Hint3Count { get; init; }

    // How long each kind of hint is sold at half price, in minutes.
    [Range(0, MaxAmount)] public int Hint1SaleDuration { get; init; }
    [Range(0, MaxAmount)] public int Hint2SaleDuration { get; init; }
    [Range(0, MaxAmount)] public int Hint3SaleDuration { get; init; }

    public IEnumerable<ValidationResult> Validate(ValidationContext context)
    {
        if (this == new ButterFlyGiftItem()) yield return new("A box can't be empty.", [nameof(Coins)]);
    }
}
