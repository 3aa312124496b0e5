using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Quillet.Service.Endpoints;

/// <summary>A day by its month and number, such as "10-22", that each year has.</summary>
/// <param name="other">What may stand in its place.</param>
internal sealed class DayAttribute(string? other = null) : ValidationAttribute("The field {0} must be a day of each year, such as 10-22.")
{
    private const string NoLeapYear = "2001";

    public override bool IsValid(object? value) => $"{value}" == other
        || DateTime.TryParseExact($"{NoLeapYear}-{value}", "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _);
}
