using System.ComponentModel.DataAnnotations;

namespace Quillet.Service;

/// <summary>What is in a gift box of the gardens: one or two kinds of things.</summary>
public sealed record ButterFlyGiftItem : IValidatableObject
{
    private const int Most = 1_000_000;

    [Range(0, Most)] public int Coins { get; init; }
    [Range(0, Most)] public int Hint1Count { get; init; }
    [Range(0, Most)] public int Hint2Count { get; init; }
    [Range(0, Most)] public int Hint3Count { get; init; }
    // Minutes
    [Range(0, Most)] public int Hint1SaleDuration { get; init; }
    [Range(0, Most)] public int Hint2SaleDuration { get; init; }
    [Range(0, Most)] public int Hint3SaleDuration { get; init; }

    public IEnumerable<ValidationResult> Validate(ValidationContext all)
    {
        if (this == new ButterFlyGiftItem()) yield return new("A box can't be empty.", [nameof(Coins)]);
    }
}
