using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Capabilities;

/// <summary>Joins what the game's own file says about each provider with what the account service says.</summary>
public static class FeaturesExtensions
{
    static readonly PhotoTable<int[,]> dimensions = new("photo_dimensions");
    static readonly PhotoTable<string[]> invalidSubstrings = new("photo_invalid_substring");
    [ThreadStatic] static Dictionary<ProviderType, JObject>? saved;
    [ThreadStatic] static string? savedFile;

    public static bool IsLoaded => saved != null;

    public static async MarloTask<Result> LoadClientFeaturesAsync(CancellationToken token, string resourceName = KinlayConstants.ResourcesNames.FEATURES)
    {
        Expect(resourceName);
        if (IsLoaded) return Result.SuccessResult(null);
        try
        {
            string? failure = FinalizeFeatures(await KinlayEngineUtils.ReadFromResourcesAsync<Dictionary<string, JObject>>(resourceName, token));
            return failure == null ? Result.SuccessResult(null) : Result.ErrorResult(failure);
        }
        catch (Exception error)
        {
            return Result.ErrorResult($"Exception on {nameof(LoadClientFeaturesAsync)}: {error}");
        }
    }

    public static void LoadClientFeatures(string resourceName)
    {
        Expect(resourceName);
        if (IsLoaded) return;
        try
        {
            Log.AssertNull(FinalizeFeatures(KinlayEngineUtils.ReadFromResources<Dictionary<string, JObject>>(resourceName)), "Client saved features are null");
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    public static JObject? GetClientFeatures(ProviderType provider, string resourceName)
    {
        LoadClientFeatures(resourceName);
        return saved?.GetValueOrDefault(provider);
    }

    /// <summary>The service's values count before the file's, but it cannot allow a platform that the file does not.</summary>
    public static Features? DeserializeFeatures(JObject? server, JObject? client)
    {
        Features features;
        try
        {
            features = Tools.JSONDeserialize<Features>(client) ?? new();
        }
        catch (Exception error)
        {
            Log.Exception(error, "Cannot parse client Features");
            return null;
        }
        if (server is { HasValues: true }) Merge(server, features);
        features.AllPhotoInvalidSubstrings = GetAllInvalidSubstring(KinlayConstants.ResourcesNames.FEATURES);
        features.AllPhotoDimensions = GetAllPhotoDimensions(KinlayConstants.ResourcesNames.FEATURES);
        return features;
    }

    public static Dictionary<ProviderType, int[,]>? GetAllPhotoDimensions(string resourceName) => dimensions.Get(resourceName);
    public static Dictionary<ProviderType, int[,]>? GetAllPhotoDimensions(ProviderType provider, int[,]? data, string resourceName) =>
        dimensions.With(provider, data, resourceName);
    public static Dictionary<ProviderType, string[]>? GetAllInvalidSubstring(string resourceName) => invalidSubstrings.Get(resourceName);
    public static Dictionary<ProviderType, string[]>? GetAllInvalidSubstring(ProviderType provider, string[]? data, string resourceName) =>
        invalidSubstrings.With(provider, data, resourceName);

    public static void IntersectValues(FeaturesSupported client, FeaturesSupported server) =>
        client.Platforms.RemoveAll(platform => !server.Platforms.Contains(platform));

    /// <summary>Takes the tables of a file that was just read; returns what is wrong with it.</summary>
    public static string? FinalizeFeatures(Dictionary<string, JObject>? tables)
    {
        if (tables == null) return "Features file is missing or empty!";
        saved = Enum.GetValues<ProviderType>()
            .Where(provider => tables.ContainsKey(provider.ToString()))
            .ToDictionary(provider => provider, provider => tables[provider.ToString()]);
        return saved.Count > 0 ? null : "Features are empty in the resources";
    }

    static void Expect(string resourceName)
    {
        if (savedFile != resourceName) saved = null;
        savedFile = resourceName;
    }

    static void Merge(JObject server, Features features)
    {
        FeaturesSupported[] own = [.. features.Supported.Select(feature => feature.SupportedPlatforms)];
        try
        {
            Tools.JSONPopulate(server, features);
        }
        catch (Exception)
        {
            Log.Trace("Unable to cast server Features. No worries, I can handle it and go on! Returning saved features.");
        }
        foreach (var (feature, allowed) in features.Supported.Zip(own)) IntersectValues(feature.SupportedPlatforms, allowed);
    }

    /// <summary>One value of every provider's table, read once for each file.</summary>
    sealed class PhotoTable<T>(string key) where T : class
    {
        Dictionary<ProviderType, T>? values;
        string? file;

        public Dictionary<ProviderType, T>? Get(string resourceName)
        {
            if (file != resourceName) values = null;
            file = resourceName;
            values ??= Read(resourceName);
            return values.Count > 0 ? values : null;
        }

        public Dictionary<ProviderType, T>? With(ProviderType provider, T? data, string resourceName)
        {
            var all = Get(resourceName);
            if (data == null) return all;
            all ??= [];
            all[provider] = data;
            return all;
        }

        Dictionary<ProviderType, T> Read(string resourceName)
        {
            var found = new Dictionary<ProviderType, T>();
            foreach (var provider in Enum.GetValues<ProviderType>())
            {
                if (GetClientFeatures(provider, resourceName)?[key] is not { HasValues: true } value) continue;
                try
                {
                    found[provider] = value.ToObject<T>()!;
                }
                catch (Exception error)
                {
                    Log.Exception(error, $"Cannot deserialize {key} for provider {provider}");
                }
            }
            return found;
        }
    }
}
