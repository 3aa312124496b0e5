using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Quillet.Service.Endpoints;

/// <summary>Checks that a text is a month and day that exist in every year, such as "10-22".</summary>
/// <param name="alternative">Another text that is valid, too.</param>
internal sealed class DayAttribute(string? alternative = null) : ValidationAttribute("The field {0} must be a day of each year, such as 10-22.")
{
    private const string NoLeapYear = "2001";

    public override bool IsValid(object? value) => $"{value}" == alternative
        || DateTime.TryParseExact($"{NoLeapYear}-{value}", "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _);
}
