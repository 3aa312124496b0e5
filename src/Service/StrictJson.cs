using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Quillet.Service;

/// <summary>
/// Parses the service's own JSON files. Unknown names, missing values and values out of range are errors. Null is only allowed inside the top-level
/// property "Changes", which lists changes to another file. There, null removes a value.
/// </summary>
public static class StrictJson
{
    private static readonly JsonSerializerSettings Settings = new()
    {
        MissingMemberHandling = MissingMemberHandling.Error, ContractResolver = new ValidatingContractResolver(),
    };

    /// <summary>Parses an object. Returns null if the text is empty.</summary>
    /// <exception cref="FormatException">A value is missing or invalid. The message says where it is.</exception>
    public static T? Parse<T>(string text) where T : class
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        var root = JToken.Parse(text);
        if ((root as JContainer)?.Descendants().FirstOrDefault(IsMissingValue) is { } missing)
        {
            var problem = missing.Type == JTokenType.Null ? "null isn't allowed here" : "A value is missing here";
            throw new FormatException($"{problem}. {DescribeLocation(missing)}");
        }
        using var reader = new JsonTextReader(new StringReader(text));
        try { return JsonSerializer.Create(Settings).Deserialize<T>(reader); }
        catch (ValidationException error)
        {
            // Report the line of the invalid value. If the value is missing in the file, report the line of its object.
            var invalidObject = root.SelectToken(reader.Path)!;
            var location = invalidObject[error.ValidationResult.MemberNames.First()] ?? invalidObject;
            throw new FormatException($"{error.Message} {DescribeLocation(location)}", error);
        }
    }

    /// <summary>Describes where a value is in its JSON file. The text has the same format as the JSON library's error messages.</summary>
    public static string DescribeLocation(JToken token) => $"Path '{token.Path}', line {((IJsonLineInfo)token).LineNumber}.";

    /// <summary>Whether a JSON value is missing: there is nothing between two commas, or it is null where null isn't allowed.</summary>
    private static bool IsMissingValue(JToken token) => token.Type switch
    {
        JTokenType.Undefined => true,
        JTokenType.Null => !token.Path.StartsWith(JsonChanges.PropertyName, StringComparison.Ordinal),
        _ => false,
    };

    /// <summary>Makes the JSON reader check the validation attributes of every object that it reads.</summary>
    private sealed class ValidatingContractResolver : DefaultContractResolver
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            contract.OnDeserializedCallbacks.Add((value, _) => Validate(value, contract));
            return contract;
        }

        /// <exception cref="ValidationException">A value is invalid. The error has the property's name as it is written in the file.</exception>
        private static void Validate(object value, JsonObjectContract contract)
        {
            try { Validator.ValidateObject(value, new(value), validateAllProperties: true); }
            catch (ValidationException error)
            {
                var memberName = error.ValidationResult.MemberNames.First();
                var jsonName = contract.Properties.First(property => property.UnderlyingName == memberName).PropertyName!;
                var result = new ValidationResult(error.Message.Replace(memberName, jsonName), [jsonName]);
                throw new ValidationException(result, error.ValidationAttribute, value);
            }
        }
    }
}
