using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>What the publisher answers to a code.</summary>
public sealed class IdentityVerifiedResponse
{
    [JsonProperty("access_token")] public string? AccessToken { get; set; }

    /// <summary>Seconds.</summary>
    [JsonProperty("expires_in")] public uint ExpiresIn { get; set; }

    [JsonProperty("token_type")] public string TokenType { get; set; } = "";
    [JsonProperty("userId")] public string UserId { get; set; } = "";
}

/// <summary>The claims of an identity token. Times are in Unix seconds.</summary>
public sealed class IdentityJwtBody
{
    [JsonProperty("aud")] public string Aud { get; set; } = "";
    [JsonProperty("exp")] public uint Exp { get; set; }
    [JsonProperty("iat")] public uint Iat { get; set; }
    [JsonProperty("iss")] public string Iss { get; set; } = "";
    [JsonProperty("sub")] public string Sub { get; set; } = "";
    [JsonProperty("jti")] public string Jti { get; set; } = "";
    [JsonProperty("authenticationType")] public string AuthenticationType { get; set; } = "";
    [JsonProperty("email")] public string Email { get; set; } = "";
    [JsonProperty("email_verified")] public bool EmailVerified { get; set; }
    [JsonProperty("preferred_username")] public string PreferredUsername { get; set; } = "";
    [JsonProperty("applicationId")] public string ApplicationId { get; set; } = "";
    [JsonProperty("roles")] public string[]? Roles { get; set; }
    [JsonProperty("auth_time")] public uint AuthTime { get; set; }
    [JsonProperty("tid")] public string Tid { get; set; } = "";
}
