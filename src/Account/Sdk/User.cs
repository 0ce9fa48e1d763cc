/*
 * Describes a person with their social identity and chooses which photo address to show. Json.NET
 * fills the properties and then runs Complete, which cleans the three photo addresses and copies
 * the merged accounts into MergedUsers; the constructor with photos calls it too. The tables by
 * network are static and shared by all users. The placeholder marks have to be set before users
 * are read, because cleaning happens once, while AvatarUrl looks up sizes and postfixes at each
 * call.
 */
using System.Runtime.Serialization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Sdk;

public interface IBaseUser
{
    string? Id { get; }
}

public interface IBaseSocialUser : IBaseUser
{
    string? ExtId { get; }
    ProviderType Provider { get; }
}

/// <summary>A person at the account service.</summary>
[JsonObject(MemberSerialization.OptIn)]
public partial class User : IBaseSocialUser
{
    public const bool PHOTO_URL_FORCE_HTTPS_SCHEME = true;

    public User() { }

    public User(string? photo, string? photoMedium, string? photoBig, User[]? mergedUsersArray)
    {
        this.photo = photo;
        this.photoMedium = photoMedium;
        this.photoBig = photoBig;
        Merged = mergedUsersArray;
        Complete(default);
    }

    /// <summary>What is asked for when nobody says what.</summary>
    public static UserProperty[] DefaultProperties { get; } =
    [
        UserProperty.NICKNAME, UserProperty.FIRSTNAME, UserProperty.LASTNAME, UserProperty.GENDER,
        UserProperty.PHOTO, UserProperty.PHOTO_MEDIUM, UserProperty.PHOTO_BIG,
        UserProperty.BIRTHDAY, UserProperty.PROFILE_URL, UserProperty.EMAIL,
    ];

    /// <summary>Width and height of each network's small, medium and big photo.</summary>
    public static Dictionary<ProviderType, int[,]>? PhotoDimensions { get; set; }
    /// <summary>What marks the address of a placeholder photo.</summary>
    public static Dictionary<ProviderType, string[]>? PhotoInvalidSubstrings { get; set; }
    /// <summary>A query for photo addresses.</summary>
    public static Dictionary<ProviderType, string> PhotoUrlPostfix { get; } = [];

    [JsonProperty("id")] public virtual string? Id { get; set; }
    [JsonProperty("ext_id")] public virtual string? ExtId { get; set; }
    [JsonProperty("provider")] public virtual ProviderType Provider { get; set; }
    [JsonProperty("nickname")] public virtual string? NickName { get; set; }
    [JsonProperty("name")] public virtual string? Name { get; set; }
    [JsonProperty("email")] public virtual string? Email { get; set; }
    [JsonProperty("profile_url")] public virtual string? ProfileUrl { get; set; }
    [JsonProperty("gender")] public virtual Sex Sex { get; set; }
    [JsonProperty("locale")] public virtual string? Locale { get; set; }
    [JsonProperty("photo")] public virtual string? photo { get; private set; }
    [JsonProperty("photo_medium")] public virtual string? photoMedium { get; private set; }
    [JsonProperty("photo_big")] public virtual string? photoBig { get; private set; }
    public UserBirthday? Birthday { get; private set; }
    public List<IBaseSocialUser>? MergedUsers { get; private set; }

    /// <summary>
    /// Has the concrete type because Json.NET cannot create an IBaseSocialUser; Complete offers the
    /// same users through MergedUsers.
    /// </summary>
    [JsonProperty("merged_users")] User[]? Merged { get; set; }

    /// <summary>
    /// Stands in the JSON in place of Birthday, which has no attribute and is left out under OptIn.
    /// No birthday is written as 0.
    /// </summary>
    [JsonProperty("birthday")]
    int? BirthdayNumber
    {
        get => Birthday?.ToInt() ?? 0;
        set => Birthday = value == null ? null : new(value);
    }

    public virtual string? AvatarUrl(int width, int height) => AvatarUrl(Provider, width, height, photo, photoMedium, photoBig);

    /// <summary>The address of the photo that fits a picture of this size best.</summary>
    public static string? AvatarUrl(ProviderType provider, int width, int height, string? photo, string? photoMedium, string? photoBig)
    {
        // A Google address that ends in a size is rewritten instead of chosen: with width 200,
        // =s96-c becomes =s200-c. The height, the other photos and the postfix play no part then.
        if (provider == ProviderType.Google && photo != null && SizeInAddress().IsMatch(photo)) return SizeInAddress().Replace(photo, $"=s{width}-c");
        // A network without an entry gets a table of zeros, which a size of 0 or more reaches, so
        // the big photo is preferred.
        int[,] sizes = PhotoDimensions?.GetValueOrDefault(provider) ?? new int[3, 2];
        // One side is enough. With squares of 50, 100 and 200, a 120 × 80 picture misses row 2 but
        // reaches row 1 by its width, and gets the medium photo.
        bool Reaches(int row) => width >= sizes[row, 0] || height >= sizes[row, 1];
        // If the preferred photo is missing another one steps in, so the address is null only when
        // all three are.
        string? address = Reaches(2) ? photoBig ?? photoMedium ?? photo : Reaches(1) ? photoMedium ?? photoBig ?? photo : photo ?? photoMedium ?? photoBig;
        // The postfix is added once only: v=2 turns a.jpg into a.jpg?v=2, and a.jpg?x=1 into
        // a.jpg?x=1&v=2.
        return address == null || PhotoUrlPostfix.GetValueOrDefault(provider) is not { } postfix || address.Contains(postfix) ? address
            : address + (address.Contains('?') ? '&' : '?') + postfix;
    }

    /// <summary>
    /// Has to wait until the whole object is read, since Fixed needs Provider and the JSON may name
    /// the photos before it.
    /// </summary>
    [OnDeserialized]
    void Complete(StreamingContext context)
    {
        photo = Fixed(photo);
        photoMedium = Fixed(photoMedium);
        photoBig = Fixed(photoBig);
        if (Merged != null) MergedUsers = [.. Merged];
    }

    /// <summary>The photo's address with https; null for a placeholder photo.</summary>
    string? Fixed(string? address)
    {
        if (address == null || PhotoInvalidSubstrings?.GetValueOrDefault(Provider)?.Any(address.Contains) == true) return null;
        if (address.StartsWith("//", StringComparison.Ordinal)) return "https:" + address;
        return address.StartsWith("http://", StringComparison.Ordinal) ? address.Replace("http://", "https://") : address;
    }

    [GeneratedRegex(@"=s\d+-c$")]
    private static partial Regex SizeInAddress();
}
