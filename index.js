// Before the router, which leaves the area out of the address that it was opened with.
import './src/core/navigation/address-bar';
import 'expo-router/entry';
