namespace Quillfen.Kinlay.Analytics;

/// <summary>One value of an event. The postfix tells the collector what type it has.</summary>
public readonly record struct AnalyticsEventParameter
{
    public AnalyticsEventParameter(string key, object value, string postfix)
    {
        if (string.IsNullOrEmpty(key)) throw new ArgumentNullException(nameof(key), "key cannot be null or empty");
        ArgumentNullException.ThrowIfNull(value);
        ArgumentNullException.ThrowIfNull(postfix);
        Key = key;
        Value = value;
        Postfix = postfix;
    }

    public string Key { get; }
    public object Value { get; }
    public string Postfix { get; }

    public override string ToString() => $"{Value}:{Postfix}";
}
