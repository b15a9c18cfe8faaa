global using QVX.SerializationData.Items;
